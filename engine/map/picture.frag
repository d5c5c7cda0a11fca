varying vec2 at;
varying vec4 colour;
varying vec2 look;  // texture, grey

uniform sampler2D page0;
#if PAGES > 1
uniform sampler2D page1;
#endif
#if PAGES > 2
uniform sampler2D page2;
uniform sampler2D page3;
#endif
#if PAGES > 4
uniform sampler2D page4;
uniform sampler2D page5;
uniform sampler2D page6;
uniform sampler2D page7;
#endif

// All pages are bound at once, so sprites of different pages may lie over one another in a single draw call.
// The page is the same for a whole quad; that keeps the choice of the mipmap inside the branches sound.
// A software renderer pays for every branch, hence a shader for each number of pages.
vec4 picture()
{
#if PAGES > 4
    if (look.x > 6.5) return texture2D(page7, at);
    if (look.x > 5.5) return texture2D(page6, at);
    if (look.x > 4.5) return texture2D(page5, at);
    if (look.x > 3.5) return texture2D(page4, at);
#endif
#if PAGES > 2
    if (look.x > 2.5) return texture2D(page3, at);
    if (look.x > 1.5) return texture2D(page2, at);
#endif
#if PAGES > 1
    if (look.x > 0.5) return texture2D(page1, at);
#endif
    return texture2D(page0, at);
}

void main()
{
    vec4 texel = picture();
    float luminance = dot(texel.rgb, vec3(0.30, 0.59, 0.11));
    gl_FragColor = vec4(mix(texel.rgb, vec3(luminance), look.y), texel.a) * colour;
}

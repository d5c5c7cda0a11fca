varying vec2 uv;    // position on the page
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

// All pages are bound at once, so that sprites of different pages can cover each other within one draw call. A quad has
// only one page, so that mipmaps are chosen correctly within the branches. Branches are slow in software renderers, so
// there is a shader each for 1, 2, 4 and 8 pages.
vec4 picture()
{
#if PAGES > 4
    if (look.x > 6.5) return texture2D(page7, uv);
    if (look.x > 5.5) return texture2D(page6, uv);
    if (look.x > 4.5) return texture2D(page5, uv);
    if (look.x > 3.5) return texture2D(page4, uv);
#endif
#if PAGES > 2
    if (look.x > 2.5) return texture2D(page3, uv);
    if (look.x > 1.5) return texture2D(page2, uv);
#endif
#if PAGES > 1
    if (look.x > 0.5) return texture2D(page1, uv);
#endif
    return texture2D(page0, uv);
}

void main()
{
    vec4 texel = picture();
    float luminance = dot(texel.rgb, vec3(0.30, 0.59, 0.11));
    gl_FragColor = vec4(mix(texel.rgb, vec3(luminance), look.y), texel.a) * colour;
}

#version 440

layout(location = 0) in vec2 at;
layout(location = 1) in vec4 colour;
layout(location = 2) in vec2 look;  // texture, grey
layout(location = 0) out vec4 shown;

layout(binding = 1) uniform sampler2D page0;
#if PAGES > 1
layout(binding = 2) uniform sampler2D page1;
#endif
#if PAGES > 2
layout(binding = 3) uniform sampler2D page2;
layout(binding = 4) uniform sampler2D page3;
#endif
#if PAGES > 4
layout(binding = 5) uniform sampler2D page4;
layout(binding = 6) uniform sampler2D page5;
layout(binding = 7) uniform sampler2D page6;
layout(binding = 8) uniform sampler2D page7;
#endif

// All pages are bound at once, so sprites of different pages may lie over one another in a single draw call.
// The page is the same for a whole quad; that keeps the choice of the mipmap inside the branches sound.
// A software renderer pays for every branch, hence a shader for each number of pages.
vec4 picture()
{
#if PAGES > 4
    if (look.x > 6.5) return texture(page7, at);
    if (look.x > 5.5) return texture(page6, at);
    if (look.x > 4.5) return texture(page5, at);
    if (look.x > 3.5) return texture(page4, at);
#endif
#if PAGES > 2
    if (look.x > 2.5) return texture(page3, at);
    if (look.x > 1.5) return texture(page2, at);
#endif
#if PAGES > 1
    if (look.x > 0.5) return texture(page1, at);
#endif
    return texture(page0, at);
}

void main()
{
    vec4 texel = picture();
    float luminance = dot(texel.rgb, vec3(0.30, 0.59, 0.11));
    shown = vec4(mix(texel.rgb, vec3(luminance), look.y), texel.a) * colour;
}

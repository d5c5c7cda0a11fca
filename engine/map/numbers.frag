varying vec2 uv;    // position on the page
varying vec4 colour;
varying vec2 look;  // row of the palette, grey

uniform highp sampler2D page;  // a number that is off by one is another colour
uniform sampler2D palette;
uniform vec2 size;   // of the page, in pixels
uniform vec2 pixel;  // in parts of the page
uniform float row;   // in parts of the palette

vec4 colourAt(vec2 position)
{
    float number = texture2D(page, position).r;
    return texture2D(palette, vec2((number * 255.0 + 0.5) / 256.0, (look.x + 0.5) * row));
}

// Mixes the colours of the four nearest pixels. The card can't do that itself, since it would mix their numbers.
void main()
{
    vec2 share = fract(uv * size - 0.5);  // of the right and the lower pixel
    vec2 first = uv - share * pixel;
    vec2 last = first + pixel;
    vec4 upper = mix(colourAt(first), colourAt(vec2(last.x, first.y)), share.x);
    vec4 lower = mix(colourAt(vec2(first.x, last.y)), colourAt(last), share.x);
    vec4 texel = mix(upper, lower, share.y);
    float luminance = dot(texel.rgb, vec3(0.30, 0.59, 0.11));
    gl_FragColor = vec4(mix(texel.rgb, vec3(luminance), look.y), texel.a) * colour;
}

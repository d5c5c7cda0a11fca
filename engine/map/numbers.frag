varying vec2 at;
varying vec4 colour;
varying vec2 look;  // row of the palette, grey

uniform highp sampler2D page;  // a number that is off by one is another colour
uniform sampler2D palette;
uniform vec2 size;   // of the page, in pixels
uniform vec2 pixel;  // in parts of the page
uniform float row;   // in parts of the palette

vec4 colourOf(vec2 place)
{
    float number = texture2D(page, place).r;
    return texture2D(palette, vec2((number * 255.0 + 0.5) / 256.0, (look.x + 0.5) * row));
}

// Between two numbers lies no third, between two colours do many: the card can't mix them by itself.
void main()
{
    vec2 part = fract(at * size - 0.5);
    vec2 first = at - part * pixel, last = first + pixel;
    vec4 upper = mix(colourOf(first), colourOf(vec2(last.x, first.y)), part.x);
    vec4 lower = mix(colourOf(vec2(first.x, last.y)), colourOf(last), part.x);
    vec4 texel = mix(upper, lower, part.y);
    float luminance = dot(texel.rgb, vec3(0.30, 0.59, 0.11));
    gl_FragColor = vec4(mix(texel.rgb, vec3(luminance), look.y), texel.a) * colour;
}

attribute vec3 place;
attribute vec2 offset;
attribute vec2 texel;
attribute vec4 tint;  // premultiplied
attribute vec4 kind;  // shape and thickness, or texture and grey

varying vec2 at;
varying vec4 colour;
varying vec2 look;

uniform mat4 matrix;
uniform vec3 right, up;
uniform float opacity;
uniform float stretch[8];

void main()
{
    at = texel;
#if PAGES == 1
    at.y *= stretch[0];
#elif PAGES > 1
    at.y *= stretch[int(kind.x * 255.0 + 0.5)];
#endif
    colour = tint * opacity;
    look = vec2(kind.x * 255.0, kind.y);
    gl_Position = matrix * vec4(place + right * offset.x + up * offset.y, 1.0);
}

// PAGES is the number of textures, 0 for shapes, and -1 for a page of colour numbers with its palette.

attribute vec3 position;
attribute vec2 offset;
attribute vec2 texel;
attribute vec4 tint;  // premultiplied
attribute vec4 kind;  // shape and thickness, or texture and grey

varying vec2 uv;
varying vec4 colour;
varying vec2 look;

uniform mat4 matrix;
uniform vec3 right;
uniform vec3 up;
uniform float opacity;
uniform float stretch[8];

void main()
{
    uv = texel;
#if PAGES == 1
    uv.y *= stretch[0];
#elif PAGES > 1
    uv.y *= stretch[int(kind.x * 255.0 + 0.5)];
#endif
    colour = tint * opacity;
    look = vec2(kind.x * 255.0, kind.y);
    gl_Position = matrix * vec4(position + right * offset.x + up * offset.y, 1.0);
}

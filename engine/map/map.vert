#version 440

layout(location = 0) in vec3 place;
layout(location = 1) in vec2 offset;
layout(location = 2) in vec2 texel;
layout(location = 3) in vec4 tint;  // premultiplied
layout(location = 4) in vec4 kind;  // shape and thickness, or texture and grey

layout(location = 0) out vec2 at;
layout(location = 1) out vec4 colour;
layout(location = 2) out vec2 look;

layout(std140, binding = 0) uniform Canvas { mat4 matrix; vec4 right; vec4 up; float opacity; vec4 stretch[8]; };

void main()
{
    at = vec2(texel.x, texel.y * stretch[int(kind.x * 255.0 + 0.5)].x);
    colour = tint * opacity;
    look = vec2(kind.x * 255.0, kind.y);
    gl_Position = matrix * vec4(place + right.xyz * offset.x + up.xyz * offset.y, 1.0);
}

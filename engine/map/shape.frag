#version 440

layout(location = 0) in vec2 at;
layout(location = 1) in vec4 colour;
layout(location = 2) in vec2 look;  // a Shape, and a ring's thickness
layout(location = 0) out vec4 shown;

void main()
{
    float away = look.x < 0.5 ? 0.0 : look.x < 1.5 ? abs(at.y) : length(at);
    float pixel = max(fwidth(away), 0.0001);
    float cover = clamp((1.0 - away) / pixel, 0.0, 1.0);
    if (look.x > 3.5)
        cover *= (1.0 - away) * (1.0 - away);
    else if (look.x > 2.5)
        cover *= clamp((away - 1.0 + look.y) / pixel, 0.0, 1.0);
    shown = colour * cover;
}

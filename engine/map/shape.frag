varying vec2 at;
varying vec4 colour;
varying vec2 look;  // a Shape, and a ring's thickness

void main()
{
    float away = look.x < 0.5 ? 0.0 : look.x < 1.5 ? abs(at.y) : length(at);
    float pixel = max(fwidth(away), 0.0001);
    float cover = clamp((1.0 - away) / pixel, 0.0, 1.0);
    if (look.x > 3.5)
        cover *= (1.0 - away) * (1.0 - away);
    else if (look.x > 2.5)
        cover *= clamp((away - 1.0 + look.y) / pixel, 0.0, 1.0);
    gl_FragColor = colour * cover;
}

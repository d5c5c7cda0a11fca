varying vec2 uv;    // position within the shape, from -1 to 1
varying vec4 colour;
varying vec2 look;  // a Shape, and a ring's thickness

void main()
{
    // The numbers of Fill, Line, Disc, Ring and Puff are 0 to 4.
    float fromMiddle = length(uv);  // the edge is at 1
    if (look.x < 0.5) fromMiddle = 0.0;
    else if (look.x < 1.5) fromMiddle = abs(uv.y);
    float pixel = max(fwidth(fromMiddle), 0.0001);
    float cover = clamp((1.0 - fromMiddle) / pixel, 0.0, 1.0);  // smooths the edge
    if (look.x > 3.5) cover *= (1.0 - fromMiddle) * (1.0 - fromMiddle);
    else if (look.x > 2.5) cover *= clamp((fromMiddle - 1.0 + look.y) / pixel, 0.0, 1.0);
    gl_FragColor = colour * cover;
}

in vec2 onPicture;
in vec4 tint;
in float edge;
out vec4 color;
uniform sampler2D picture;

void main() {
    vec4 t = texture(picture, onPicture);
    if (edge > 0.0) {
        float w = max(fwidth(t.a), 0.001) * 0.7;
        t = vec4(smoothstep(0.5 - w, 0.5 + w, t.a));
    }
    color = t * tint;
    if (color.a + color.r + color.g + color.b < 0.004) discard;
}

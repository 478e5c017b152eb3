// Sprites, particles, trails, lines and lettering in the world.
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 paint;      // multiplied by alpha; alpha 0 adds light
layout(location = 3) in float field;     // width of a distance field's edge; 0 for plain pictures
uniform mat4 viewProjection;
out vec2 onPicture;
out vec4 tint;
out float edge;

void main() {
    vec3 v = eye - position;
    float distance = length(v);
    vec4 air = fogBetween(v / distance, distance);
    tint = vec4(mix(paint.rgb, air.rgb * paint.a, air.a), paint.a);
    onPicture = uv;
    edge = field;
    gl_Position = viewProjection * vec4(position, 1.0);
}

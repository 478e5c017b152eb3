layout(location = 0) in vec3 position;
uniform mat4 fromScreen;
uniform vec3 eye;
out vec3 way;

void main() {
    vec4 p = fromScreen * vec4(position.xy, 1.0, 1.0);
    way = p.xyz / p.w - eye;
    gl_Position = vec4(position.xy, 1.0, 1.0);
}

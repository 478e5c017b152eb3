// The back of a thing, pushed out on the screen: what shows beside the thing itself is its rim.
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 4) in vec4 placeX;
layout(location = 5) in vec4 placeY;
layout(location = 6) in vec4 placeZ;
layout(location = 7) in vec4 copyTint;
uniform mat4 viewProjection;
uniform vec2 grow;
out vec4 tint;

void main() {
    vec4 local = vec4(position, 1.0);
    gl_Position = viewProjection * vec4(dot(placeX, local), dot(placeY, local), dot(placeZ, local), 1.0);
    vec4 way = viewProjection * vec4(dot(placeX.xyz, normal), dot(placeY.xyz, normal), dot(placeZ.xyz, normal), 0.0);
    gl_Position.xy += normalize(way.xy + 1e-6) * grow * gl_Position.w;
    tint = copyTint;
}

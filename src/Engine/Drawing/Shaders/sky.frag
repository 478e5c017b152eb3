in vec3 way;
out vec4 color;
uniform vec3 sunDirection, zenith, horizon, haze;
uniform float night;

float speckle(vec3 cell) {
    float a = cell.x * 7.13 + cell.y * 57.31 + cell.z * 13.97;
    return fract(a * fract(a * 0.1371) * 0.73);
}

void main() {
    vec3 d = normalize(way);
    float height = max(d.y, 0.0), sun = max(dot(d, sunDirection), 0.0);
    vec3 c = mix(horizon, zenith, pow(height, 0.55));
    c = mix(c, haze, pow(sun, 5.0) * 0.7 * (1.0 - height));
    c += mix(vec3(1.0, 0.9, 0.7), vec3(0.75, 0.85, 1.0), night) * (smoothstep(0.9990, 0.9994, sun + 0.0009 * night) * 3.0 + pow(sun, 260.0) * 0.7);
    if (night > 0.5) {
        vec3 cell = floor(d * 130.0), q = fract(d * 130.0) - 0.5;
        c += step(0.993, speckle(cell)) * smoothstep(0.35, 0.0, length(q)) * smoothstep(0.02, 0.3, height) * 2.8 * (night - 0.5);
    }
    color = vec4(c, 1.0);
}

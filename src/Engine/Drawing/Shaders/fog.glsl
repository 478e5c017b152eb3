uniform vec3 eye, sunDirection, horizon, haze;
uniform vec2 fog;   // density, start

// The colour of far things in this direction, and how much of it lies over a thing at this distance.
vec4 fogBetween(vec3 toEye, float distance) {
    float amount = 1.0 - exp(-pow(max(distance - fog.y, 0.0) * fog.x, 1.6));
    return vec4(mix(horizon, haze, pow(max(dot(-toEye, sunDirection), 0.0), 5.0) * 0.7), amount);
}

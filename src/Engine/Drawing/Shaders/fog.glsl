uniform vec3 eye, sunDirection, horizon, haze;
uniform vec2 fog;   // density, start

// The colour of far things in this direction, and how much of it lies over a thing at this distance.
vec4 fogBetween(vec3 toEye, float distance) {
    float far = max(distance - fog.y, 0.0) * fog.x, sun = max(dot(-toEye, sunDirection), 0.0), sun2 = sun * sun;
    return vec4(mix(horizon, haze, sun2 * sun2 * sun * 0.7), 1.0 - exp(-far * sqrt(far)));
}

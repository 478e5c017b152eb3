// Light as the lamps and the sun send it, turned into colours for the screen.
uniform float exposure;

vec3 tone(vec3 c) {
    c *= exposure * 1.35;
    c = c * (1.0 + c / 14.0) / (1.0 + c * 0.9);
    float grey = dot(c, vec3(0.3, 0.6, 0.1));
    c = max(mix(vec3(grey), c, 1.16), 0.0);
    return sqrt(c);
}

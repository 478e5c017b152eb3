layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec4 paint;
layout(location = 3) in vec2 light;      // openness to the sky, light of street lamps
#ifdef COPIES
layout(location = 4) in vec4 placeX;
layout(location = 5) in vec4 placeY;
layout(location = 6) in vec4 placeZ;
layout(location = 7) in vec4 copyTint;
layout(location = 8) in vec4 copyLamp;
layout(location = 9) in vec4 copyShine;  // light on edges, own glow, openness, how much of it is gone
#endif

uniform mat4 viewProjection, groundShadow;
uniform float night;
uniform float texel;                     // size of a shadow map's texel in metres
#ifdef CLOTH
uniform float time;
#endif

out vec3 at, facing, albedo, inGroundShadow;
out vec3 baked;                          // openness, lamp light, glow
#ifdef OPENS
out float opens;
#endif
#ifdef GRAIN
uniform vec3 eye;
out vec2 onGrain;
flat out vec4 grain;                     // stone, brick, boards, ribs
#endif
#ifdef COPIES
out vec4 lamp;
out vec3 edgeAndAlpha;
#endif

void main() {
    albedo = paint.rgb * paint.rgb;
    float code = paint.a * 255.0;
#ifdef CLOTH
    float glow = 0.16 - 0.1 * night;     // light comes through
#else
    float glow = code > 249.5 ? 0.0 : code > 127.5 ? (249.0 - code) / 121.0 * night : 1.0 - code / 127.0;
    // Lit rooms are warm whatever the colour of the glass.
    if (code > 127.5 && code < 249.5) albedo = mix(albedo, vec3(1.0, 0.50, 0.13), 0.85 * night);
#endif
    baked = vec3(light, glow);
#ifdef CLOTH
    opens = 1.0;
#elif defined(OPENS)
    opens = code < 127.5 ? mod(floor(code + 0.5), 2.0) : 0.0;
#endif
#ifdef COPIES
    vec4 local = vec4(position, 1.0);
    at = vec3(dot(placeX, local), dot(placeY, local), dot(placeZ, local));
    facing = vec3(dot(placeX.xyz, normal), dot(placeY.xyz, normal), dot(placeZ.xyz, normal));
    albedo *= copyTint.rgb * copyTint.rgb;
    baked = vec3(light.x * copyShine.z, light.y, max(glow, copyShine.y));
    lamp = copyLamp;
    edgeAndAlpha = vec3(copyShine.x, copyTint.a, copyShine.w);
#else
    at = position;
    facing = normal;
#endif
#ifdef GRAIN
    grain = max(1.0 - abs(vec4(254.0, 253.0, 252.0, 251.0) - code), 0.0);
    onGrain = (abs(normal.y) > 0.7 ? at.xz : vec2(abs(normal.x) > abs(normal.z) ? at.z : at.x, at.y)) * 0.25;
    if (code > 249.5 && code < 250.5) {
        grain.z = 1.0;
        onGrain = onGrain.yx;
    }
    grain *= clamp((40.0 - length(eye - at)) / 16.0, 0.0, 1.0);   // gone where the plain ground begins
#endif
#ifdef CLOTH
    // Gusts run over the town; what hangs near together swings together.
    float gust = sin(time * 2.3 - at.x * 0.5 - at.z * 0.7) + 0.5 * sin(time * 5.1 - at.x * 2.1 + at.z * 1.7 + at.y);
    at += vec3(0.17, 0.05, 0.2) * (gust + 0.4) * paint.a;
#endif
    // Moved out along the normal instead of a slope bias: no acne, and thin things keep their shadows.
    inGroundShadow = (groundShadow * vec4(at + normalize(facing) * texel * 2.3, 1.0)).xyz * 0.5 + 0.5;
    gl_Position = viewProjection * vec4(at, 1.0);
}

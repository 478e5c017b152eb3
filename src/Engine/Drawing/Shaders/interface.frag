in vec2 pixel;
in vec2 fromMiddle;
in vec4 form;   // half size, corner, width of the soft edge
in vec4 tint;
out vec4 result;
uniform sampler2D picture;

void main() {
  vec4 color = texture(picture, pixel);
  if (form.w < 0.0) {
    // A letter stored as distances to its outline.
    float edge = max(fwidth(color.a), 0.001) * 0.7;
    color = vec4(smoothstep(0.5 - form.z - edge, 0.5 - form.z + edge, color.a));
  } else if (form.w > 0.0) {
    vec2 beyond = abs(fromMiddle) - form.xy + form.z;
    float away = length(max(beyond, 0.0)) + min(max(beyond.x, beyond.y), 0.0) - form.z;
    color *= 1.0 - smoothstep(-0.5 * form.w, 0.5 * form.w, away);
  }
  result = color * tint;
}

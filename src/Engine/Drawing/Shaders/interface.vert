layout(location = 0) in vec2 place;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec2 local;
layout(location = 3) in vec4 shape;
layout(location = 4) in vec4 color;
out vec2 pixel;
out vec2 fromMiddle;
out vec4 form;
out vec4 tint;
uniform mat4 viewProjection;

void main() {
  pixel = uv;
  fromMiddle = local;
  form = shape;
  tint = color;
  gl_Position = viewProjection * vec4(place, 0.0, 1.0);
}

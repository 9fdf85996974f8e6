#include model
out vec4 color;
out vec3 position;

void main() {
    position = worldPosition();
    vec3 own = mix(vertexColor.rgb, paint.rgb, vertexSurface.w * paint.a);
    color = vec4(own * own, vertexColor.a);
    gl_Position = toScreen * vec4(position, 1.0);
}
#fragment
#include view
in vec4 color;
in vec3 position;
out vec4 shown;

uniform vec4 _Color = vec4(1.0);
uniform vec4 _Opacity = vec4(1.0);

void main() {
    shown = vec4(sqrt(color.rgb) * _Color.rgb, color.a * _Opacity.x * _Color.a);
}

#include model
uniform mat4 toMap;

void main() {
    gl_Position = toMap * vec4(worldPosition(), 1.0);
    // What stands nearer to the sun than the map reaches still throws its shadow.
    gl_Position.z = min(gl_Position.z, 1.0);
}
#fragment
#include fade

void main() { dither(); }

layout(std430) readonly buffer SOURCE { RECORD from[]; };
layout(std430) readonly buffer PLACES { uint places[]; };
layout(std430) writeonly buffer TARGET { RECORD to[]; };
uniform uint COUNT;

void main() {
    uint i = flatIndex(gl_WorkGroupSize.x);
    if (i < COUNT && places[i] < uint(to.length())) to[places[i]] = from[i];
}

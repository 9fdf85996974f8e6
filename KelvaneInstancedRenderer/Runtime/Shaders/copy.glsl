layout(local_size_x = 256) in;
layout(std430) readonly buffer SOURCE { RECORD from[]; };
layout(std430) writeonly buffer TARGET { RECORD to[]; };
uniform uint _UploadSrcOffset, _UploadDstOffset, _UploadCount;

void main() {
    uint i = flatIndex(256u);
    if (i < _UploadCount) to[_UploadDstOffset + i] = from[_UploadSrcOffset + i];
}

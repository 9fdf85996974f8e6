// Each draw gets the count of its bucket, and the bucket's window as its first instance.
layout(local_size_x = 64) in;
layout(std430) readonly buffer BUCKETS { Bucket buckets[]; };
layout(std430) buffer ARGUMENTS { uint arguments[]; };
layout(std430) readonly buffer BUCKET_OF_COMMAND { uint bucketOf[]; };
uniform uint COMMAND_COUNT;

void main() {
    uint i = flatIndex(64u);
    if (i >= COMMAND_COUNT || bucketOf[i] >= uint(buckets.length())) return;
    Bucket bucket = buckets[bucketOf[i]];
    arguments[i * 5u + 1u] = min(bucket.instanceCount, bucket.maxSlots);
    arguments[i * 5u + 4u] = bucket.bufferOffset;
}

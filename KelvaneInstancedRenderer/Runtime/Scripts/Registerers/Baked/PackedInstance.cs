namespace Quarnby;

/// <summary>An instance in a baked group, 44 bytes. It has no colour.</summary>
/// <param name="protoIndex">The place of its prototype among those of the group.</param>
public readonly record struct PackedInstance(Vector3 position, Quaternion rotation, Vector3 scale, int protoIndex);

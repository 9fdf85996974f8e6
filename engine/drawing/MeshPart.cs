namespace Quarnby.Engine;

/// <summary>A run of a mesh's indices that can take a material of its own.</summary>
public readonly record struct MeshPart(int FirstIndex, int IndexCount);

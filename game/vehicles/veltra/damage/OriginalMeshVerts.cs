namespace Quarnby;

/// <summary>Where the vertices of a mesh are, in its own space.</summary>
public readonly record struct OriginalMeshVerts(Vector3[] meshVerts);

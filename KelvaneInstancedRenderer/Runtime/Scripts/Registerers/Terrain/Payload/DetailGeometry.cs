namespace Quarnby;

/// <summary>Facts of a detail layer's mesh, 12 bytes.</summary>
/// <param name="radius">From the pivot to the vertex that lies farthest to the side.</param>
public readonly record struct DetailGeometry(int flags, int vertexCount, float radius)
{
    private const int kRenderModeBits = 0b1100;

    internal bool IsSound =>
        flags is >= 0 and < 128
        && (flags & kRenderModeBits) != kRenderModeBits
        && vertexCount >= 0
        && radius >= 0
        && float.IsFinite(radius);

    internal static int FlagsOf(DetailPrototype prototype, bool isEligible, bool usesPlacement) =>
        (prototype.UsesMesh ? 1 : 0)
        | (prototype.IsInstanced ? 2 : 0)
        | ((int)prototype.RenderMode << 2)
        | (isEligible ? 16 : 0)
        | (usesPlacement ? 64 : 0);
}

namespace Quarnby;

/// <summary>How a prototype's levels are spread over its buckets. Shaders/culling.glsl counts in the same way.</summary>
/// <param name="PercentageFadeMask">Bits of the levels that need no second bucket for the instances that fade.</param>
/// <param name="CrossfadeCascades">The first so many cascades have such a second bucket.</param>
/// <param name="ShadowStride">Shadow buckets for each level.</param>
public readonly record struct LevelLayout(uint PercentageFadeMask, int CrossfadeCascades, int ShadowStride, int MinShadowLOD)
{
    public static readonly LevelLayout None = new(uint.MaxValue, 0, 0, 0);

    public int Cascades => ShadowStride - CrossfadeCascades;
}

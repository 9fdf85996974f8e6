namespace Quarnby;

/// <summary>An element of the instance buffer: see <see cref="GPUStagedInstanceData.Pack"/>.</summary>
public struct GPUInstanceData
{
    public uint sigDensityPacked;
}

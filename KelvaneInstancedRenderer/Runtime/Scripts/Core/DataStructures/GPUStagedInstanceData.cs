namespace Quarnby;

/// <summary>A new instance on its way to its slot, 44 bytes.</summary>
public struct GPUStagedInstanceData
{
    public const uint kNoPrototype = 0xFFFF;

    public Vector3 position;
    public Quaternion rotation;
    public Vector3 scale;
    public uint sigDensityPacked;

    /// <summary>The prototype in the low 16 bits, the hash that thinning compares in the high ones.</summary>
    public static uint Pack(int signatureIndex, float densityHash) =>
        (signatureIndex < 0 ? kNoPrototype : (uint)signatureIndex & 0xFFFF) | ((uint)((densityHash * 65535) + 0.5f) << 16);

    public static GPUStagedInstanceData Of(in InstanceData instance, bool forcePositiveScale) =>
        new()
        {
            position = instance.position,
            rotation = instance.rotation,
            scale = forcePositiveScale ? KelvaneJobHelpers.Unmirrored(instance.scale) : instance.scale,
            sigDensityPacked = Pack(instance.signatureIndex, KelvaneJobHelpers.StableDensityHash(instance.position)),
        };
}

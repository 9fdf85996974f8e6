using System.Runtime.InteropServices;

namespace Quarnby;

/// <summary>One view of a light: its splits, as the sweep and the kernels read them, and what the sweep found. Pooled.</summary>
public sealed class ShadowViewContext
{
    public const int PlanesPerSplit = 6,
        kMaxLightFacingPlanes = 6,
        kMaxReceiverCullPlanes = 18;

    // The light.
    public int lightId;
    public bool isOrthoLight;
    public Matrix4x4 worldToLightRotation;

    /// <summary>Zero for a sun.</summary>
    public Vector4 lightPosRange;

    // Its splits.
    public int cascadeCount;
    public readonly int[] cascadePlaneCounts = new int[8];
    public readonly Vector4[] cascadePlanes = new Vector4[KelvaneRenderer.kMaxCascades * PlanesPerSplit];

    /// <summary>In the light's space.</summary>
    public readonly Vector4[] cascadeSpheres = new Vector4[KelvaneRenderer.kMaxCascades];

    /// <summary>Bits of the splits that outlive the view. Nothing is left out of them for what the camera sees now.</summary>
    public uint lastingSplits;

    // What receives its shadows.
    public int lfPlaneCount;
    public bool hasReceiverSpheres;
    public readonly Vector4[] receiverCullPlanes = new Vector4[kMaxReceiverCullPlanes];
    public int receiverCullPlaneCount;

    // The camera.
    public LodView lod;
    public float sceneShadowDistanceSq;
    public readonly Vector4[] cameraFrustumPlanes = new Vector4[6];

    /// <summary>0 unless some prototype is culled against the padded frustum.</summary>
    public int cameraFrustumPlaneCount;

    // The sweep.
    public JobHandle pendingHandle;
    public float[] prototypeShadowDistances = [];

    /// <summary>A chunk's id, and above 24 bits the splits that it touches.</summary>
    public int[] sweepList = [];
    public int sweepListCount;

    /// <summary>For each prototype, bits of the splits that it is drawn in.</summary>
    public uint[] protoCascadeMask = [];

    /// <summary>For each prototype, a byte for each split: bits of the levels whose shadows it may show.</summary>
    public ulong[] protoCascadeLevels = [];
    public int protoMaskStride;
    public readonly int[] emitStats = new int[2];
    public CullingBufferSet? viewSet;

    /// <summary>Once the sweep is over.</summary>
    public bool HasCasters => protoCascadeMask.AsSpan(0, protoMaskStride).ContainsAnyExcept(0u);

    public void PrepareSweep(int maxChunks, int prototypes, ReadOnlySpan<float> shadowDistances)
    {
        if (sweepList.Length < maxChunks)
            sweepList = new int[maxChunks];
        if (protoCascadeMask.Length < prototypes)
        {
            protoCascadeMask = new uint[prototypes];
            protoCascadeLevels = new ulong[prototypes];
            prototypeShadowDistances = new float[prototypes];
        }
        protoMaskStride = prototypes;
        Array.Clear(prototypeShadowDistances);
        shadowDistances[..Math.Min(shadowDistances.Length, prototypes)].CopyTo(prototypeShadowDistances);
    }

    /// <summary>Takes the light with at most so many of its splits; it has one at least.</summary>
    public void Take(CullingContext light, int splitCapacity)
    {
        lightId = light.ViewId;
        isOrthoLight = light.Splits[0].IsOrthographic;
        worldToLightRotation = Matrix4x4.Transpose(light.LightToWorld with { Translation = default });
        cascadeCount = Math.Min(light.Splits.Count, splitCapacity);
        lastingSplits = 0;
        Array.Clear(cascadePlaneCounts);
        var hasSpheres = cascadeCount > 1;
        for (var s = 0; s < cascadeCount; s++)
        {
            var split = light.Splits[s];
            cascadePlaneCounts[s] = Math.Min(split.PlaneCount, PlanesPerSplit);
            light.Planes.CopyTo(split.FirstPlane, cascadePlanes, s * PlanesPerSplit, cascadePlaneCounts[s]);
            cascadeSpheres[s] = new(Vector3.Transform(split.Sphere.AsVector3(), worldToLightRotation), split.Sphere.W);
            lastingSplits |= split.OutlivesView ? 1u << s : 0;
            hasSpheres &= split.Sphere.W > 0;
        }
        TakeReceivers(light, hasSpheres);
    }

    private void TakeReceivers(CullingContext light, bool hasSpheres)
    {
        var receivers = CollectionsMarshal.AsSpan(light.ReceiverPlanes);
        var source = isOrthoLight ? -light.LightToWorld.Z : light.LightToWorld.W;
        lfPlaneCount = isOrthoLight ? CullingPlanes.FacingLight(receivers, source, stackalloc Vector4[kMaxLightFacingPlanes]) : 0;
        hasReceiverSpheres = hasSpheres && lfPlaneCount > 0;
        receiverCullPlaneCount = isOrthoLight && hasSpheres ? 0 : CullingPlanes.AroundCasters(receivers, source, receiverCullPlanes);
        lightPosRange =
            !isOrthoLight && CullingPlanes.TryGetPerspectiveLightRange(light, out var at, out var range) ? new(at, range) : default;
    }
}

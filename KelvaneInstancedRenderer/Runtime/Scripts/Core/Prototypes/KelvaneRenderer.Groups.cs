/*
 * Changes to a group reach its prototypes through MembersOf, which finds them by their signatures.
 * Depending on the setting, the methods mark signatures dirty, rebuild batches or update values
 * kept per prototype. Chunk shadow parameters are recomputed last, once for the whole group, and
 * only on an initialized renderer.
 */
namespace Quarnby;

// What a change to a group's settings means for its prototypes.
public sealed partial class KelvaneRenderer
{
    public void NotifyGroupChanged(KelvanePrototypeGroup? group) => _dirtySignatureProtos.UnionWith(MembersOf(group));

    public void NotifyGroupShadowChanged(KelvanePrototypeGroup? group)
    {
        if (!_initialized || !MembersOf(group).Any())
            return;
        RebuildBatches();
        RecomputeAllChunkShadowParams();
    }

    public void NotifyGroupImproperShadowFrustumChanged(KelvanePrototypeGroup? group)
    {
        if (!_initialized || !MembersOf(group).Any())
            return;
        foreach (var proto in MembersOf(group))
        {
            _dirtySignatureProtos.Add(proto);
            _prototypeImproperShadowFrustumPadding[proto] = ImproperShadowFrustumPadding(_renderSignatures[proto]!);
        }
        // Can only turn the flag on here. The group isn't null, as a null group has no members and
        // has returned above.
        _anyImproperShadowFrustumCulling |= group!.useImproperShadowFrustumCulling;
        RecomputeAllChunkShadowParams();
    }

    public void NotifyGroupShadowDistanceChanged(KelvanePrototypeGroup? group)
    {
        if (!_initialized)
            return;
        var hasChanged = false;
        foreach (var proto in MembersOf(group))
        {
            var signature = _renderSignatures[proto]!;
            // A prototype with its own distance doesn't follow the group.
            if (signature.overrideMask.HasFlag(RenderSignature.OverrideField.MaxShadowDistance))
                continue;
            _prototypeMaxShadowDistance[proto] = signature.maxShadowDistance = GroupMaxShadowDistance(group);
            // The distance is part of the key.
            ForgetKeyOf(proto);
            _dirtySignatureProtos.Add(proto);
            hasChanged = true;
        }
        if (hasChanged)
            RecomputeAllChunkShadowParams();
    }

    /// <summary>
    /// A null group has no members, or else prototypes without a group or signature would match it.
    /// Members therefore always have a signature.
    /// </summary>
    private IEnumerable<int> MembersOf(KelvanePrototypeGroup? group) =>
        Enumerable.Range(0, group is null ? 0 : PrototypeCount).Where(proto => _renderSignatures[proto]?.prototypeGroup == group);
}

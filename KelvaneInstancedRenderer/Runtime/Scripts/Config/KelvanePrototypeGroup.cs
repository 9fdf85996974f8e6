/*
 * Holds the level, density and shadow settings of a group of prototypes, with setters that store a
 * value and then tell the existing renderer, if there is one. Writing a field directly skips that
 * notice and the limits that some setters apply. Which notice goes out depends on the kind of
 * setting.
 */
namespace Quarnby;

/// <summary>Settings that many prototypes share. Once they are registered, change them through the setters.</summary>
public sealed class KelvanePrototypeGroup
{
    public float lodBias = 1;
    public float density = 1;
    public bool forceDisableShadows;
    public bool useImproperShadowFrustumCulling;
    public float improperShadowFrustumPadding = 10;
    public bool useShadowCasterDistanceCulling;
    public bool useSceneShadowDistance = true;
    public float maxShadowDistance = 80;

    public void SetLodBias(float value)
    {
        lodBias = Math.Max(value, 0);
        KelvaneRenderer.Existing?.NotifyGroupChanged(this);
    }

    public void SetDensity(float value)
    {
        density = Math.Clamp(value, 0, 1);
        KelvaneRenderer.Existing?.NotifyGroupChanged(this);
    }

    public void SetShadowsEnabled(bool enabled)
    {
        forceDisableShadows = !enabled;
        KelvaneRenderer.Existing?.NotifyGroupShadowChanged(this);
    }

    public void SetImproperShadowFrustumCulling(bool enabled, float? padding = null)
    {
        useImproperShadowFrustumCulling = enabled;
        // Without a padding the earlier one stays; a negative one becomes 0.
        if (padding is { } given)
            improperShadowFrustumPadding = Math.Max(given, 0);
        KelvaneRenderer.Existing?.NotifyGroupImproperShadowFrustumChanged(this);
    }

    public void SetShadowCasterDistanceCulling(bool enabled)
    {
        useShadowCasterDistanceCulling = enabled;
        KelvaneRenderer.Existing?.NotifyGroupShadowDistanceChanged(this);
    }

    /// <summary>
    /// Following the scene leaves the group's own distance as it was; otherwise -5 is stored as
    /// 0.01. The notice comes from the setter called last, which also turns caster distance culling
    /// on.
    /// </summary>
    public void SetMaxShadowDistance(float distance, bool useScene)
    {
        useSceneShadowDistance = useScene;
        if (!useScene)
            maxShadowDistance = Math.Max(distance, 0.01f);
        SetShadowCasterDistanceCulling(true);
    }
}

namespace Quarnby;

/// <summary>The one renderer of instances.</summary>
public sealed partial class KelvaneRenderer
{
    internal static KelvaneRenderer? Existing => null;

    public void OnGPUOcclusionToggled() { }

    public void NotifyGroupChanged(KelvanePrototypeGroup? group) { }

    public void NotifyGroupShadowChanged(KelvanePrototypeGroup? group) { }

    public void NotifyGroupImproperShadowFrustumChanged(KelvanePrototypeGroup? group) { }

    public void NotifyGroupShadowDistanceChanged(KelvanePrototypeGroup? group) { }
}

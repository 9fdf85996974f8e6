namespace Quarnby;

/// <summary>Switches all sources off and on, to compare them with plain nodes.</summary>
public sealed class ToggleKelvaneRegisterers : Component
{
    public Node? KelvaneEnabledObject;
    public Node? KelvaneDisabledObject;
    public bool currentlyEnabled = true;

    public void ToggleKelvaneIRRendering() => ToggleAll(!currentlyEnabled);

    public void ToggleAll(bool enabled)
    {
        currentlyEnabled = enabled;
        foreach (var registerer in Scenes.FindAll<KelvaneRegisterer>(evenInactive: true))
            registerer.IsEnabled = enabled;
        KelvaneEnabledObject.Live?.IsActive = enabled;
        KelvaneDisabledObject.Live?.IsActive = !enabled;
    }
}

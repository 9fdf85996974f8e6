namespace Quarnby.Tests;

/// <summary>Says how a window is opened that needs a subject or a full list. It stands in its feature's folder, and is found there.</summary>
public abstract class WindowSample<T> : WindowSample
    where T : WindowPanel
{
    public sealed override Type PanelType => typeof(T);

    protected static T Panel => Scenes.Find<T>(evenInactive: true) ?? throw new InvalidOperationException("this scene has no such window");
}

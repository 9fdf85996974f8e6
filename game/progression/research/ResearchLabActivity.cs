namespace Quarnby;

/// <summary>Shows from outside that the lab is at work.</summary>
public sealed class ResearchLabActivity : Component
{
    public ModelRenderer lamp = null!;
    public ParticleEmitter[] steam = [];

    protected override void Started()
    {
        Listen(ResearchLabManager.Instance?.OnStateChanged, Show);
        Show();
    }

    private void Show()
    {
        var isBusy = ResearchLabManager.Instance is { IsResearching: true };
        lamp.Node.IsActive = isBusy;
        foreach (var plume in steam)
            plume.Node.IsActive = isBusy;
    }
}

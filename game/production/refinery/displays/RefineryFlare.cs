namespace Quarnby;

/// <summary>Burns while a line runs, and higher during a boost.</summary>
public sealed class RefineryFlare : RefineryVisual
{
    public Node? flareRoot;
    public ParticleEmitter? flareParticles;
    public LampSource? flareLight;
    public float boostScale = 1.6f;

    private (float Size, float Speed) _plain;

    protected override void Created() => _plain = (flareParticles?.Size ?? 0, flareParticles?.Speed ?? 0);

    protected override void Show(RefineryController plant)
    {
        flareLight.Live?.IsEnabled = plant.IsRunning;
        var scale = plant.IsBoostActive ? boostScale : 1;
        flareRoot.Live?.IsActive = plant.IsRunning;
        flareRoot.Live?.LocalScale = new(scale);
        if (flareParticles.Live is not { } flame)
            return;
        flame.IsEmitting = plant.IsRunning;
        (flame.Size, flame.Speed) = (_plain.Size * scale, _plain.Speed * scale);
    }
}

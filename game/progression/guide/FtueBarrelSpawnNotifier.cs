namespace Quarnby;

/// <summary>On a barrel: tells that it has come into the world. One that is only decor has this switched off.</summary>
public sealed class FtueBarrelSpawnNotifier : Component
{
    public static Signal<OilBarrel> OnSpawned { get; } = new();

    protected override void Started()
    {
        if (Get<OilBarrel>() is { } barrel)
            OnSpawned.Raise(barrel);
    }
}

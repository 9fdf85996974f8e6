namespace Quarnby;

/// <summary>The player's figure on the bed beside him. When it is disposed of he stands where he stood.</summary>
internal sealed class LyingInBed : IDisposable
{
    private const float Reach = 5;

    private readonly WalkingLock _walking = new();
    private readonly Node _player;
    private readonly (Vector3 Position, Quaternion Rotation) _stood;

    private LyingInBed(Node player, BedInteractable bed)
    {
        (_player, _stood) = (player, (player.Position, player.Rotation));
        _walking.Take();
        player.Get<Walker>()?.IsEnabled = false;
        Put(bed.Node.ToWorld(new(0, bed.mattressTop - BedInteractable.UsualMattressTop, 0)), bed.Node.Rotation, "Sleep");
    }

    /// <summary>None without a bed, or with full hands.</summary>
    public static LyingInBed? Begin()
    {
        if (LocalPlayerRig.PlayerTransform is not { } player || PlayerInteraction.FindLocalCarry() is { HasCargo: true })
            return null;
        var bed = Scenes.FindAll<BedInteractable>().MinBy(DistanceTo);
        return bed is not null && DistanceTo(bed) < Reach ? new(player, bed) : null;

        float DistanceTo(BedInteractable one) => Vector3.Distance(one.Node.Position, player.Position);
    }

    public void Dispose()
    {
        if (_player.IsDestroyed)
            return;
        Put(_stood.Position, _stood.Rotation, "Idle");
        _player.Get<Walker>()?.IsEnabled = true;
        _walking.Release();
    }

    private void Put(Vector3 position, Quaternion rotation, string movement)
    {
        // The view hangs on the figure, and must not turn with it.
        var view = _player.Get<ThirdPersonController>()?.CameraTarget.Live;
        var looking = view?.Rotation ?? rotation;
        _player.SetPlace(position, rotation);
        view?.Rotation = looking;
        _player.Get<Animator>()?.Play(layer: 0, movement);
    }
}

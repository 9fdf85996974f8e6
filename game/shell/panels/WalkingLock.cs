namespace Quarnby;

/// <summary>Stops the player dead and keeps his walking off; afterwards it is as it was before.</summary>
public sealed class WalkingLock
{
    private ThirdPersonController? _locked;
    private bool _wasEnabled;

    public void Take()
    {
        if (_locked.Live is null)
        {
            _locked = Scenes.FindTagged("Player")?.Get<ThirdPersonController>();
            _wasEnabled = _locked is { IsEnabled: true };
        }
        _locked?.HardStop();
        _locked?.IsEnabled = false;
    }

    public void Release()
    {
        if (_locked.Live is { } walking)
        {
            walking.IsEnabled = _wasEnabled;
            walking.HardStop();
        }
        _locked = null;
    }
}

namespace Quarnby;

/// <summary>Someone to trade with, whose marker and place on the map appear once the trade is unlocked.</summary>
public abstract class Merchant : Interactable
{
    private const float StateCheckInterval = 0.5f;

    /// <summary>The marker overhead.</summary>
    public Node? iconRoot;
    public bool lookAtCamera = true;

    /// <summary>None: the one on the same node.</summary>
    public MapPOI? mapPoi;

    private float _stateTimer;

    protected abstract bool IsOpenToPlayer { get; }

    protected override void Activated()
    {
        mapPoi ??= Get<MapPOI>();
        ShowUnlockState();
    }

    protected override void Started()
    {
        if (lookAtCamera)
            Billboard.Ensure(iconRoot, Billboard.Mode.LockYAxis);
    }

    protected override void Frame()
    {
        _stateTimer += Time.Delta;
        if (_stateTimer < StateCheckInterval)
            return;
        _stateTimer = 0;
        ShowUnlockState();
    }

    private void ShowUnlockState()
    {
        mapPoi.Live?.IsVisible = IsOpenToPlayer;
        iconRoot.Live?.IsActive = IsOpenToPlayer;
    }
}

namespace Quarnby;

/// <summary>Shows a button while the player carries something, which puts it down.</summary>
public sealed class DropCargoButtonUI : Component
{
    public Button? dropButton;
    public PlayerCarry? playerCarry;
    public float checkInterval = 0.1f;

    private float _checkTimer;

    protected override void Created()
    {
        dropButton ??= Get<Button>();
        if (dropButton is not null)
            return;
        Log.Error("[DropCargoButtonUI] Не найдена кнопка Button!", this);
        IsEnabled = false;
    }

    protected override void Activated()
    {
        WhileActive.Listen(dropButton?.Clicked, Drop);
    }

    protected override void Started()
    {
        playerCarry ??= PlayerInteraction.FindLocalCarry();
        if (playerCarry is null)
            Log.Warning("[DropCargoButtonUI] PlayerCarry не найден. Кнопка не будет работать.", this);
        dropButton!.Node.IsActive = false;
    }

    protected override void Frame()
    {
        if (playerCarry.Live is not { } hands)
            return;
        _checkTimer -= Time.Delta;
        if (_checkTimer > 0)
            return;
        _checkTimer = checkInterval;
        dropButton!.Node.IsActive = hands.HasCargo;
    }

    private void Drop() => playerCarry.Live?.DropCargoNearby();
}

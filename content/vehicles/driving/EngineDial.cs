namespace Quarnby.Content;

/// <summary>The coloured line from 0 to where the needle stands.</summary>
internal sealed class EngineDial : Component
{
    /// <summary>Share of the full circle for one turn a minute.</summary>
    public float ShareOfTurn;

    private Image? _line;

    protected override void Created() => _line = Get<Image>();

    protected override void LateFrame() =>
        _line?.FillAmount = (Veltra_SceneManager.Instance.activePlayerVehicle?.engineRPM ?? 0) * ShareOfTurn;
}

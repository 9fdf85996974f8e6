using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class GasStationWindow : WindowSample<GasStationBusinessPanelUI>
{
    private bool _isOwned;

    /// <summary>The offer and the business take turns.</summary>
    public override void Open(Stage stage)
    {
        GasStationBusinessManager.Instance!.LoadFromSave(new() { owned = _isOwned });
        _isOwned = !_isOwned;
        Panel.Open();
    }
}

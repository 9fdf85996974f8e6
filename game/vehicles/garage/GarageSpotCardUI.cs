namespace Quarnby;

/// <summary>An empty spot in the list of the garage's window, or the one that can be had next.</summary>
public sealed class GarageSpotCardUI : Component
{
    public Label? spotNumberText,
        labelText;
    public Node? freeMarker,
        lockedMarker;

    public void ShowFree(int spotIndex) =>
        Show(spotIndex, Loc.GetOr("garage_spot_free_hint", "Свободное место — купите машину у дилера"), isFree: true);

    public void ShowNext(int spotIndex) =>
        Show(spotIndex, Loc.GetOr("garage_spot_next_hint", "Следующее место откроется после улучшения"), isFree: false);

    private void Show(int spotIndex, string label, bool isFree)
    {
        spotNumberText.Live?.Text = $"P{spotIndex + 1}";
        labelText.Live?.Text = label;
        freeMarker.Live?.IsActive = isFree;
        lockedMarker.Live?.IsActive = !isFree;
    }
}

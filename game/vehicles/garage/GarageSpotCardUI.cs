namespace Quarnby;

/// <summary>An empty spot in the list of the garage's window, or the one that can be had next.</summary>
public sealed class GarageSpotCardUI : Widget
{
    public Label spotNumberText = null!;
    public Label labelText = null!;
    public Node freeMarker = null!;
    public Node lockedMarker = null!;

    public void ShowFree(int spotIndex) =>
        Show(spotIndex, Loc.GetOr("garage_spot_free_hint", "Свободное место — купите машину у дилера"), isFree: true);

    public void ShowNext(int spotIndex) =>
        Show(spotIndex, Loc.GetOr("garage_spot_next_hint", "Следующее место откроется после улучшения"), isFree: false);

    private void Show(int spotIndex, string label, bool isFree)
    {
        spotNumberText.Text = $"P{spotIndex + 1}";
        labelText.Text = label;
        freeMarker.IsActive = isFree;
        lockedMarker.IsActive = !isFree;
    }
}

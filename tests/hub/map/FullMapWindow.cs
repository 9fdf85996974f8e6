using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class FullMapWindow : WindowSample<FullMapPanelUI>
{
    /// <summary>The arrows step over the map; <see cref="FullMapTests"/> scrolls the legend by its own keys.</summary>
    public override bool ListsFit => true;

    public override void Open(Stage stage)
    {
        Panel.Open();
        stage.RunFrames(1);
        Panel.Icons.MaxBy(static icon => icon.POI!.DisplayName.Length)!.Tapped(new());
    }
}

/*
 * Opens the wardrobe panel and declares that its lists fit.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class WardrobeWindow : WindowSample<WardrobePanelUI>
{
    public override bool ListsFit => true;

    public override void Open(Stage stage) => Panel.Open();
}

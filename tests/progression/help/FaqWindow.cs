using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class FaqWindow : WindowSample<FaqPanelUI>
{
    /// <summary>That of the questions does.</summary>
    public override bool ListsFit => true;

    public override void Open(Stage stage) => FaqPanelUI.OpenQuestion("craft_how");
}

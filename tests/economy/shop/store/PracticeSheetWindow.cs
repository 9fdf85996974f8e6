using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class PracticeSheetWindow : WindowSample<PracticeSheetUI>
{
    public override void Open(Stage stage) => Panel.Open("bundle_magnate", null);
}

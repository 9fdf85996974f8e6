using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class GarageQuestionWindow : GarageWindow
{
    public override void Open(Stage stage)
    {
        base.Open(stage);
        stage.Tap("Sell");
    }
}

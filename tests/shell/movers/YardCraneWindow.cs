using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class YardCraneWindow : WindowSample<YardCraneUI>
{
    public override void Open(Stage stage) => Panel.Open(Scenes.Find<YardCrane>()!);
}

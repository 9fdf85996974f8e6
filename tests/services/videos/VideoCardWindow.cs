using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class VideoCardWindow : WindowSample<VideoCardUI>
{
    public override void Open(Stage stage) => Panel.Open(onEnd: null);
}

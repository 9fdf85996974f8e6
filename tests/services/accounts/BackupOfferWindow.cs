using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class BackupOfferWindow : WindowSample<BackupOfferUI>
{
    public override Func<Stage> OwnStage => static () => MenuPlay.Begin();

    public override void Open(Stage stage) => Panel.Open();
}

/*
 * Presents the phone panel as a window sample, on a new game that is filled with a busy day before
 * opening.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class PhoneWindow : WindowSample<PhonePanelUI>
{
    /// <summary>The apps do; the feed is long.</summary>
    public override bool ListsFit => true;

    public override Func<Stage>? OwnStage => static () => Stage.NewGame();

    public override void Fill(Stage stage) => BusyDay.Begin(stage);

    public override void Open(Stage stage) => Panel.Open();
}

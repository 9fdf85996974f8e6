/*
 * Samples the fist fight dialog, opened as a challenge with Vera.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class ChallengeWindow : WindowSample<FistFightDialogUI>
{
    public override void Open(Stage stage) => FistFightDialogUI.OpenChallenge(2, "Vera");
}

/*
 * Gives the hint tests the live hints, the pulses now showing and two stage helpers, which run the
 * game on so that their change has taken effect before the next check.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

internal static class HintPlay
{
    public static FtueNeedHints Hints => FtueNeedHints.Instance!;
    public static List<FtuePulse> Pulses => Scenes.FindAll<FtuePulse>().FindAll(static pulse => pulse.IsShowing);

    /// <summary>A free game has none.</summary>
    public static Stage WithHints(this Stage stage)
    {
        FtueManager.Instance!.Add<FtueNeedHints>();
        stage.Run(0.2);
        return stage;
    }

    public static void StandNear(this Stage stage, Node thing, Vector3 offset)
    {
        PlayerInteraction.Local!.Node.Position = thing.ToWorld(offset);
        stage.Run(1.1);
    }
}

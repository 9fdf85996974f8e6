/*
 * Does one step of the guide at each call of FollowGuide. It waits until the cutscene is over,
 * remembers what is said, acts by the guide's current step, and then checks that the guide has
 * moved on. Steps without an arm of their own are taken as a drive to the marked target.
 */
using static Quarnby.FtueManager.Step;

namespace Quarnby.Bench;

// The first hour as a new player gets it: he does what the guide asks until that leaves him to the card.
internal sealed partial class Follower
{
    private static FtueManager Guide => FtueManager.Instance!;
    /// <summary>
    /// Null without a marker or a target. The steps that walk or drive there rely on having one.
    /// </summary>
    private static Node? Guided => FtueTargetMarker.Instance?.GetCurrentTarget();

    private void FollowGuide()
    {
        WaitFor(static () => !FtueCutscene.Instance!.IsPlaying, WorthWaitingFor, "the guide has shown the place");
        Console.WriteLine($"#{_step} {TimeSpan.FromSeconds(Time.Now):h\\:mm\\:ss} {Said}: {Guide.CurrentTaskText} at {NameOf(Guided)}");
        _order = Said;
        switch (Guide.CurrentStep)
        {
            case Intro:
                GameIntroFTUE.Instance!.OnClickStart();
                break;
            case WalkToPoint:
                WalkTo(Guided!.Position);
                break;
            case ToCar:
                GetIn(Truck);
                break;
            case Refuel:
                // Looks among inactive objects too, because a closed panel may be one, and opens
                // it for this truck's tank before the button is tapped.
                Scenes.Find<FuelStationPanelUI>(evenInactive: true)!.Open(Truck.GetInChildren<Veltra_FuelTank>());
                Tap("FullTank");
                break;
            case OpenRig or BuyRigFuel or StartRig:
                Serve(Guide.GetFtueRig()!);
                break;
            case LoadBarrels:
                LoadAt(Guide.GetFtueRig()!, 1);
                break;
            case Sell:
                SellAtTerminal(Bed, null);
                break;
            case WaitBarrel:
                Wait(WorthWaitingFor / 4);
                break;
            case Handoff:
                Tap("Continue");
                break;
            default:
                // Here he goes right to the target, at distance 0, where DriveUpTo would otherwise
                // keep 8 m away.
                TakeWheel(Truck);
                DriveUpTo(Guided!, distance: 0);
                break;
        }
        Wait(Glance);
        // Unchanged words mean that the act was in vain, unless the guide's core is over. Loading
        // is exempt: he loads one barrel at a call, and the guide may ask for more in the same
        // words.
        Must(!FtueGates.IsCoreAhead || Said != _order || Guide.CurrentStep == LoadBarrels, "do what the guide asks");
    }
}

namespace Quarnby.Bench;

// An evening with the day's chips: a few hands of blackjack, and a spin of the wheel.
internal partial class CareerPlayer
{
    private const int Hands21 = 3,
        GoodEnough = 17;

    private void VisitCasino()
    {
        DriveTo("casino");
        Must(CasinoZone.Instance!.Enter(), "enter the casino");
        PassDoor();
        var before = Wallet.Chips;
        PlayBlackjack(Scenes.FindAll<BlackjackTable>()[0]);
        SpinWheel(Scenes.FindAll<RouletteTable>()[0]);
        diary.Count("chips won", Wallet.Chips - before);
        Must(ApartmentInteriorLoader.Instance!.Exit(), "leave the casino");
        PassDoor();
    }

    protected void PassDoor() => WaitFor(static () => !ApartmentInteriorLoader.Instance!.IsBusy, 10, "the door is passed");

    private void PlayBlackjack(BlackjackTable table)
    {
        WalkTo(table.Node.ToWorld(new(0, 0, -1.8f)));
        Use(table.Get<BlackjackTableInteractable>()!);
        for (var hand = 0; hand < Hands21; hand++)
        {
            Tap("Chip1");
            Tap("Deal");
            while (table.InPlay)
            {
                if (!table.CanAct)
                    Wait();
                else if (table.GetHand(table.ActiveHand)!.Value < GoodEnough)
                    table.Hit();
                else
                    table.Stand();
            }
            WaitFor(() => table.CurrentPhase == BlackjackTable.Phase.Idle, 20, "the hand is paid");
        }
        Tap("Leave");
    }

    private void SpinWheel(RouletteTable table)
    {
        WalkTo(table.Node.ToWorld(new(0, 0, -1.8f)));
        Use(table.Get<RouletteTableInteractable>()!);
        var rounds = CasinoManager.Instance!.Stats.roundsPlayed;
        Tap(RoulettePanelUI.Instance!.spots.First(static spot => spot.label?.Text == Loc.Get("roulette_red")).Node.Name);
        Tap("Spin");
        WaitFor(() => CasinoManager.Instance!.Stats.roundsPlayed > rounds, 90, "the wheel has paid");
        Tap("Leave");
    }
}

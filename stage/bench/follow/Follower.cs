using Quarnby.Staging;

namespace Quarnby.Bench;

/// <summary>
/// Does what the card at the top right says, as it says it, and tells each time that it was in vain: nobody lends him what he is sent to
/// buy, and what he is sent for must be there.
/// </summary>
internal sealed partial class Follower : CareerPlayer
{
    /// <summary>He reads the card again after this many seconds.</summary>
    private const double Glance = 1;

    private const int PatienceForTheSame = 2,
        StepsBetween = 5;

    private readonly Random _dice;

    /// <summary>What he is told to do; nothing while he goes his own ways.</summary>
    private string? _order;
    private string _lastSeen = "";
    private int _step,
        _sameAgain;

    /// <summary>Every second seed does other things in between, and every third leaves its rewards.</summary>
    private readonly bool _hasOtherIdeas,
        _leavesRewards;

    public Follower(Stage stage, int seed)
        : base(stage, new CareerDiary(), worksOn: true) =>
        (_dice, _hasOtherIdeas, _leavesRewards) = (new(seed), seed % 2 == 1, seed % 3 == 0);

    /// <param name="vehicle">With which he begins, as if he had bought it. None of that name is his own.</param>
    public void Follow(string vehicle, int steps)
    {
        ConfirmClock();
        CollectOfflineIncome();
        CloseWindows();
        TakeOver(vehicle);
        for (_step = 1; _step <= steps; _step++)
            try
            {
                TakeStep();
            }
            catch (TurnedException)
            {
                Console.WriteLine("     and on the way the card says something else");
            }
            catch (StageException obstacle)
            {
                Suspect("in vain", obstacle.Message);
            }
    }

    private void TakeStep()
    {
        _order = null;
        LookUp();
        if (_hasOtherIdeas && _dice.Next(StepsBetween) == 0)
        {
            DoSomethingElse();
            LookUp();
        }
        Console.WriteLine($"#{_step} {TimeSpan.FromSeconds(Time.Now):h\\:mm\\:ss} {CardText} [{Aboard}] ${Wallet.Money:N0}");
        CompareVoices();
        if (HasNothingChanged())
        {
            Suspect("it stays", CardText);
            ChooseOtherWork();
            return;
        }
        _order = Said;
        Obey();
        HaveActed();
    }

    private void LookUp()
    {
        Wait(Glance);
        CloseWindows();
        if (_leavesRewards && _dice.Next(3) > 0)
            return;
        ClaimRewards();
        Wait(Glance);
    }

    /// <summary>Whoever has done what it said and finds it there again, with everything as it was, doesn't believe it a third time.</summary>
    private bool HasNothingChanged()
    {
        var seen = $"{CardText} {Aboard} {Wallet.Money} {Missions.NextMission?.CurrentProgress} {Stocks}";
        _sameAgain = seen == _lastSeen ? _sameAgain + 1 : 0;
        _lastSeen = seen;
        return _sameAgain >= PatienceForTheSame;
    }

    private void Obey()
    {
        if (Hands.HasCargo && Truck.GetInChildren<VehicleCargo>() is { HasFreeSlot: true })
            PutOnTruck();
        var task = HudTaskFocus.Now;
        if (task.Kind == HudTaskKind.Port)
            WorkAtPort(task.Port);
        else if (task.Kind == HudTaskKind.Contract)
            Carry(task.Haul, task.Contract.contract!.NpcId);
        else
            Advance(task.Mission);
    }

    /// <summary>On the way the card has come to say something else, and he obeys that.</summary>
    private sealed class TurnedException : Exception;
}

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
        EnoughOfOneTask = 12,
        StepsBetween = 5;

    private readonly Random _dice;

    /// <summary>What he is told to do; nothing while he goes his own ways.</summary>
    private string? _order;
    private (string Card, string World) _lastSeen;
    private string _task = "";
    private int _step,
        _sameAgain,
        _stepsForTask;
    private bool _wasInVain;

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
        HaveActed();
        for (_step = 1; _step <= steps; _step++)
            try
            {
                PlayStep();
            }
            catch (TurnedException)
            {
                Console.WriteLine("     and on the way the card says something else");
            }
            catch (StageException obstacle)
            {
                _wasInVain = true;
                if (HasAskedForIt)
                    Console.WriteLine($"     in vain, as he was told: {obstacle.Message}");
                else
                    Suspect("in vain", obstacle.Message);
            }
    }

    /// <summary>For a mission or a contract that he can't go on with, and the journal and the customer told him what it takes.</summary>
    private static bool HasAskedForIt =>
        HudTaskFocus.Pin != HudTaskFocus.PinSource.None
        && (HudTaskFocus.Now.Haul.CanWait || (HudTaskFocus.Now.Mission is { } mission && MissionSteps.IsBarred(mission)));

    private void PlayStep()
    {
        _order = null;
        if (FtueGates.IsCoreAhead)
        {
            FollowGuide();
            return;
        }
        LookUp();
        if (HasHadEnough())
        {
            ChooseOtherWork();
            LookUp();
        }
        if (_hasOtherIdeas && _dice.Next(StepsBetween) == 0)
        {
            DoSomethingElse();
            LookUp();
        }
        Console.WriteLine(
            $"#{_step} {TimeSpan.FromSeconds(Time.Now):h\\:mm\\:ss} {CardText} [{Aboard}] ${Wallet.Money:N0}, room for {Warehouse.FreeSpace}"
        );
        CompareVoices();
        LookForForgotten();
        if (HasLostPatience())
        {
            if (!_wasInVain && !HudTaskFocus.Now.Haul.CanWait)
                Suspect("it stays", "");
            ChooseOtherWork();
            HaveActed();
            return;
        }
        (_order, _wasInVain) = (Said, false);
        Obey();
        HaveActed();
    }

    private void LookUp()
    {
        if (_stepsOnFoot < 1)
            EmptyHands();
        // He doesn't go to the trailer that he has bought.
        if (MinimapUI.Instance is { IsPlayersGoal: true } map && Pin!.Get<GameTrailer>() is not null)
            map.ClearDynamicMarker();
        // The guide's marker comes to the maps after ten frames, which are long ones here.
        Wait(FtueGates.IsTutorialRunning ? 4 * Glance : Glance);
        if (MissionHudWidget.IsInvitePending)
            MissionJournalPanelUI.Instance!.Open();
        CloseWindows();
        if (Missions.GetClaimableCount() < 1 || (_leavesRewards && _dice.Next(3) > 0))
            return;
        ClaimRewards();
        HaveActed();
        Wait(Glance);
    }

    /// <summary>In vain once is enough. Whoever has done what it said and finds all as it was looks twice.</summary>
    private bool HasLostPatience()
    {
        var seen = (CardText, $"{Card.waitText.Text} {Aboard} {Wallet.Money} {Missions.NextMission?.CurrentProgress} {Stocks}");
        var isSame = _wasInVain ? seen.CardText == _lastSeen.Card : seen == _lastSeen;
        _sameAgain = isSame ? _sameAgain + 1 : 0;
        _lastSeen = seen;
        return _sameAgain >= (_wasInVain ? 1 : PatienceForTheSame);
    }

    /// <summary>Hours of one and the same would show nothing new.</summary>
    private bool HasHadEnough()
    {
        _stepsForTask = Card.titleText.Text == _task ? _stepsForTask + 1 : 0;
        _task = Card.titleText.Text;
        return _stepsForTask > 0 && _stepsForTask % EnoughOfOneTask == 0;
    }

    private void Obey()
    {
        var task = HudTaskFocus.Now;
        if (_stepsOnFoot > 0 && CarriesByHand(task.Haul, task.Contract.contract?.NpcId))
            return;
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

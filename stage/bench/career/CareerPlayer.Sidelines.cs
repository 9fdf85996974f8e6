namespace Quarnby.Bench;

// What no mission leads to. He looks at all of it after each mission and in each sitting, and does what is open to him and affordable.
internal partial class CareerPlayer
{
    private const double LongestSitting = 2 * 3600,
        TillTomorrow = 22 * 3600;

    private readonly HashSet<string> _known = [];
    private double _wokeAt;
    private bool _isBesideTheSpine;

    private (string Name, Func<bool> IsDue, Action Do)[] Sidelines =>
        [
            ("the daily reward", static () => DailyRewardManager.Instance!.ClaimAvailable, TakeDailyReward),
            ("talents", static () => Talents.GetTotalFreePoints() > 0, SpendTalentPoints),
            ("pool", () => IsNew("pool") && CanSpare(PoolStake), PlayPool),
            ("the casino", () => IsNew("the casino") && Wallet.Chips >= CasinoManager.Instance!.MinBet, VisitCasino),
            ("other players", () => IsNew("other players") && StaffManager.Instance!.HasLandman, PlayWithFriend),
            ("crates", IsCustomsWorthTheWay, OpenWhatWaits),
            (
                "a new customer",
                static () => StaffManager.Instance!.HasLandman && NewCustomer() is not null,
                () => ServeCustomer(NewCustomer())
            ),
            ("a negotiation", () => IsNew("a negotiation") && CanNegotiate(), Negotiate),
            ("research by choice", static () => NextResearch() >= 0, StartNextResearch),
            ("a tanker", CanHaveTanker, BuyTanker),
            ("a larger tanker", CanHaveLargeTanker, BuyLargeTanker),
            ("a better landman", static () => BetterLandman() is not null, ReplaceLandman),
            ("another driver", CanHaveAnotherDriver, HireAnotherDriver),
            ("an operator for the station", CanHireOperator, HireOperator),
            ("a larger truck", static () => NextTruck() is not null, BuyNextTruck),
            ("a flat", static () => !Flats.HasApartment && CanSpare(FlatPrice), BuyFlat),
            ("furniture", () => IsNew("furniture") && Flats.HasApartment && CanSpare(FurniturePrice), Furnish),
            ("mail", () => IsNew("mail") && Flats.HasApartment, WriteToNeighbour),
        ];

    /// <summary>Hardly anybody sits down to it twice a day.</summary>
    private void CallItADay()
    {
        if (StaffManager.Instance!.HasLandman)
            TendRigs(forAbsence: true);
        StayAway(TillTomorrow);
        _wokeAt = diary.PlayedSeconds;
    }

    private bool IsSittingOver => diary.PlayedSeconds - _wokeAt > LongestSitting;

    private bool IsNew(string sideline) => !_known.Contains(sideline);

    private void LookAround()
    {
        // What he does there may take him through another sitting.
        if (_isBesideTheSpine)
            return;
        _isBesideTheSpine = true;
        if (IsSittingOver)
            CallItADay();
        var mission = Goal;
        foreach (var (name, isDue, play) in Sidelines)
        {
            if (!isDue())
                continue;
            Goal = name;
            play();
            if (_known.Add(name))
                diary.Note(name);
        }
        (Goal, _isBesideTheSpine) = (mission, false);
    }
}

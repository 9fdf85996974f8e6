/*
 * Runs the treasure hunt from the manager's slow tick. TickTreasure waits for the saved moment,
 * picks a spot near the player and sends the dog there; the follower's OnDigComplete then leads to
 * HandleDigComplete, which sets the next moment, pays and asks for a save. A dig that fails or is
 * abandoned is tried again after RetrySeconds.
 */
namespace Quarnby;

// When and where the dog digs, and what it finds.
public sealed partial class PetManager
{
    private const float DigSeconds = 3,
        FarthestFromDig = 22;
    private const int DigPointTries = 8;
    private const long RetrySeconds = 60;

    /// <summary>With whether it was gems.</summary>
    public Signal<bool> OnTreasureFound { get; } = new();

    private static GameBalanceConfig Balance => GameBalanceConfig.Instance;

    private void ScheduleNextTreasure() => _save.nextTreasureUnix = GameClock.UtcNowUnix + (long)(Balance.petTreasureIntervalMinutes * 60);

    private void TickTreasure(PetFollower pet)
    {
        if (Balance.petTreasureIntervalMinutes <= 0)
            return;
        _save.nextTreasureUnix = KeptMoment.EndOfWait(_save.nextTreasureUnix, Balance.petTreasureIntervalMinutes * 60);
        var onFoot = CarEnterExit.CurrentDrivenCar is null ? LocalPlayerRig.PlayerTransform : null;
        if (pet.IsBusyDigging)
        {
            // A dig under way goes on only while the player is on foot and within 22 m of the dog.
            if (onFoot is not null && Vector3.Distance(onFoot.Position, pet.Node.Position) <= FarthestFromDig)
                return;
            pet.CancelDig();
        }
        else if (
            GameClock.UtcNowUnix < _save.nextTreasureUnix
            || onFoot is null
            || pet.IsHidden
            || pet.CurrentMode != PetFollower.Mode.Follow
        )
            return;
        else if (FindDigPoint(onFoot.Position) is { } point && pet.StartDig(point, DigSeconds))
            return;
        // Reached when a dig was broken off, no spot was found or StartDig refused. An unsuitable
        // moment returned earlier without moving the time, so the dig begins at the first tick
        // that suits.
        _save.nextTreasureUnix = GameClock.UtcNowUnix + RetrySeconds;
    }

    /// <summary>Level ground near the player, and not the roof of a car.</summary>
    private static Vector3? FindDigPoint(Vector3 player)
    {
        for (var i = 0; i < DigPointTries; i++)
        {
            var (sin, cos) = MathF.SinCos(Chance.Range(0, MathF.Tau));
            // A ring 6 to 10 m around the player, seen from 2.5 m above him. The ray of 9 m
            // reaches 6.5 m below him, but ground 4 m or more off his height is dropped.
            var above = player + (new Vector3(cos, 0, sin) * Chance.Range(6f, 10f)) + new Vector3(0, 2.5f, 0);
            if (!Physics.Raycast(above, -Vector3.UnitY, out var hit, 9) || hit.Body is not null)
                continue;
            // A normal with Y above 0.7 leans less than about 45 degrees.
            if (MathF.Abs(hit.Point.Y - player.Y) < 4 && hit.Normal.Y > 0.7f)
                return hit.Point;
        }
        return null;
    }

    private void HandleDigComplete()
    {
        // The next moment is set before paying, so the wait starts anew even without a wallet.
        ScheduleNextTreasure();
        if (PlayerWallet.Instance is { } wallet)
            PayTreasure(wallet);
        GameSfx.Play3D("pet_bark_greet", ActivePet?.Node.Position ?? Vector3.Zero, Volume, 3, 25, 0.5f);
        SaveSoon();
    }

    private void PayTreasure(PlayerWallet wallet)
    {
        var gems = Balance.petTreasureGems;
        // A guest finds gems only for a player who owns some breed; otherwise it brings money.
        var isGems = (!_activePetIsTrial || HasAnyOwnedPet()) && Chance.Of(Balance.petTreasureGemChance) && gems > 0;
        if (isGems)
        {
            wallet.AddGems(gems);
            GameSfx.Play2D("gem_gain", Volume);
            HudHintToastUI.Instance?.ShowNext(Loc.GetOr("pet_treasure_gem", "{0} выкопал слиток! +{1}", ActivePetLabel(), gems));
        }
        else
        {
            var money = Chance.Range(Balance.petTreasureMoneyMin, Balance.petTreasureMoneyMax + 1);
            wallet.AddMoney(money);
            GameSfx.Play2D("money_gain_small", Volume);
            HudHintToastUI.Instance?.ShowNext(Loc.GetOr("pet_treasure_money", "{0} выкопал клад: +${1}!", ActivePetLabel(), $"{money:N0}"));
        }
        OnTreasureFound.Raise(isGems);
    }
}

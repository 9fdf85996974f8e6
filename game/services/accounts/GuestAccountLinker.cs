namespace Quarnby;

/// <summary>
/// Makes an account of a guest. Where the account was there before, there are two games and perhaps two flats: the player chooses one,
/// and until he has, over restarts if need be, nothing is uploaded or downloaded.
/// </summary>
public sealed class GuestAccountLinker : Manager<GuestAccountLinker>, ISparedByHardReset
{
    private const string Slot = SaveManager.MainSlotId;
    private const float TransferSeconds = 25;
    private const float RetrySeconds = 5;
    private const string Yes = "1";

    private static readonly ServerPreference Pending = new("guest_link_resolve_pending");

    /// <summary>When to look at the account's save next; null while that is under way, or of no interest.</summary>
    private double? _resolveAt;

    public static bool IsResolvePending => Pending.Text == Yes;

    /// <summary>What the player is waiting for, or null.</summary>
    public string? BusyText { get; private set; }

    protected override void Created() => Listen(Account.SignedIn, TakeUp);

    // The link may be quicker than the first scene.
    protected override void Started() => TakeUp();

    protected override void Frame()
    {
        if (Time.RealNow >= _resolveAt && BusyText is null && CloudSaveManager.Instance is { Conflict: null })
            Resolve();
    }

    /// <param name="mayCreate">Whether a name that is free becomes a new account.</param>
    public void Link(string name, string password, bool mayCreate, Action<LinkResult> onDone) =>
        CloudAuthManager.Instance?.LinkGuestToPlatform(
            name,
            password,
            mayCreate,
            result =>
            {
                TidyUp(result);
                onDone(result);
            },
            PrepareSwitch
        );

    private void PrepareSwitch(Action<bool> proceed)
    {
        BusyText = Loc.GetOr("guest_link_preparing", "Готовим перенос квартиры...");
        var home = SaveManager.Instance?.PeekSlotData(Slot)?.apartment.HomeHere(Account.UserId);
        GuestApartmentTransfer.Prepare(home?.doorCode, isPrepared => proceed(isPrepared && SetPending(true)));
    }

    private void TidyUp(LinkResult result)
    {
        BusyText = null;
        if (result == LinkResult.Kept)
            GuestApartmentTransfer.Cancel("UID сохранён");
        // If the link broke during the switch, the next sign-in tells whether it has happened.
        else if (result.Error is not null && (Account.IsOnline || !IsResolvePending))
            GiveUp();
    }

    private void TakeUp()
    {
        if (!IsResolvePending || !Account.IsOnline)
            return;
        if (Account.Name is null)
            GiveUp();
        else
            _resolveAt = 0;
    }

    private static void GiveUp()
    {
        GuestApartmentTransfer.Cancel("привязка не удалась");
        SetPending(false);
    }

    private void Resolve()
    {
        _resolveAt = null;
        if (IsResolvePending)
            CloudSaveManager.Instance?.Download(Slot, Settle, RetryLater);
    }

    private void RetryLater() => _resolveAt = Time.RealNow + RetrySeconds;

    private void Settle(SaveCopy? accountSave)
    {
        // In case the question is withdrawn, as when another computer takes the play lock.
        RetryLater();
        if (accountSave is not null && SaveCopy.OnDisk(Slot) is not null)
            CloudSaveManager.Instance?.Ask(Slot, accountSave, localWins => Run(SettleSteps(localWins, accountSave)));
        else
            Run(SettleSteps(localWins: accountSave is null, accountSave));
    }

    private IEnumerator<Wait> SettleSteps(bool localWins, SaveCopy? accountSave)
    {
        if (GuestApartmentTransfer.HasRecord)
            yield return Wait.For(MoveFlatSteps(localWins, accountSave?.Data));
        if (CloudSaveManager.Instance?.Keep(Slot, accountSave, localWins) == true)
            SetPending(false);
    }

    // What isn't done in time, the flat's own reconciliation finishes.
    private IEnumerator<Wait> MoveFlatSteps(bool localWins, SaveData? accountSave)
    {
        GuestApartmentTransfer.SetDecision(localWins, accountSave);
        BusyText = Loc.GetOr("guest_link_moving_apartment", "Переносим квартиру...");
        var (isAnswered, deadline) = (false, Time.RealNow + TransferSeconds);
        GuestApartmentTransfer.TryProcess(_ => isAnswered = true);
        yield return Wait.Until(() => isAnswered || Time.RealNow >= deadline);
        BusyText = null;
    }

    /// <summary>False when the disk doesn't have it.</summary>
    private static bool SetPending(bool isPending) => isPending ? Pending.Keep(Yes) : Pending.Clear();
}

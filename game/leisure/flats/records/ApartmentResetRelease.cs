using static Quarnby.ApartmentService;

namespace Quarnby;

/// <summary>Gives back the flat of a game that is deleted. The job lies in the preferences until it is done.</summary>
public static class ApartmentResetRelease
{
    public const string PendingKey = "ApartmentReleasePendingUid";
    public const string DoorCodeKey = "ApartmentReleaseDoorCode";

    /// <summary>Whoever signs in next: the server signs an installation in as its last user.</summary>
    public const string AnyUid = "*";

    private static SharedAttempt s_attempt = new(nameof(ApartmentResetRelease));

    public static bool IsPending => Target.Length > 0;

    private static string Target => Prefs.GetText(PendingKey);

    [AtStart(StartStage.Earliest)]
    private static void ResetStatics() => s_attempt = new(nameof(ApartmentResetRelease));

    public static bool IsPendingFor(string uid) => uid.Length > 0 && (Target == AnyUid || Target == uid);

    public static void Request(string? doorCode)
    {
        var target = CanPurchase ? MyUid : AnyUid;
        if (IsPending && Target != target)
            Log.Warning($"[ApartmentResetRelease] Незавершённое освобождение для {Target} заменено на {target}");
        Prefs.SetText(PendingKey, target);
        if (!string.IsNullOrEmpty(doorCode))
            Prefs.SetText(DoorCodeKey, doorCode);
        Prefs.Flush();
        TryProcess();
    }

    /// <param name="onDone">Gets true when nothing is left to do for the user who is signed in.</param>
    public static void TryProcess(Action<bool>? onDone = null)
    {
        if (!IsPending || !CanPurchase || !IsPendingFor(MyUid))
            onDone?.Invoke(!IsPending || CanPurchase);
        else if (s_attempt.Join(onDone) is { } generation)
            FindUnit(generation);
    }

    private static void FindUnit(int generation) =>
        ReadIndex(
            (ok, bid, unit) =>
            {
                if (!s_attempt.GoesOn(generation, ok))
                    return;
                if (unit < 1 || bid.Length == 0)
                    Complete();
                else
                    FreeUnit(generation, bid, unit);
            }
        );

    private static void FreeUnit(int generation, string bid, int unit)
    {
        ReadUnit(
            bid,
            unit,
            (ok, record) =>
            {
                if (!s_attempt.GoesOn(generation, ok))
                    return;
                if (record?.o == MyUid)
                    Release(bid, unit, Freed);
                else
                    DeleteIndex(Freed);
            }
        );

        void Freed(ResultCode code)
        {
            if (s_attempt.GoesOn(generation, code == ResultCode.Ok))
                Complete();
        }
    }

    private static void Complete()
    {
        DeleteDecor();
        if (Prefs.GetText(DoorCodeKey) is { Length: > 0 } code)
            DeleteDoorCode(code);
        Prefs.Delete(PendingKey);
        Prefs.Delete(DoorCodeKey);
        Prefs.Flush();
        s_attempt.Finish(true);
    }
}

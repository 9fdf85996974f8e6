using System.Text.Json;
using static Quarnby.ApartmentService;

namespace Quarnby;

/// <summary>
/// Gives back the flats of a game that is deleted, each at its own server, when the player is next there. The jobs lie in the
/// preferences until they are done.
/// </summary>
public static class ApartmentResetRelease
{
    public const string PendingKey = "ApartmentReleasePendingUid";
    public const string DoorCodeKey = "ApartmentReleaseDoorCode";

    /// <summary>Whoever signs in next: the server signs an installation in as its last user.</summary>
    public const string AnyUid = "*";

    private static SharedAttempt s_attempt = new(nameof(ApartmentResetRelease));

    private sealed class Job
    {
        public string server = ""; // see ServerLink.Place
        public string user = "";
        public string doorCode = "";

        public bool IsHere => server == ServerLink.Place;

        public bool IsFor(string uid) => uid.Length > 0 && IsHere && (user == AnyUid || user == uid);
    }

    /// <summary>At the server that is chosen.</summary>
    public static bool IsPending => Load().Exists(static job => job.IsHere);

    [AtStart(StartStage.Earliest)]
    private static void ResetStatics() => s_attempt = new(nameof(ApartmentResetRelease));

    public static bool IsPendingFor(string uid) => Load().Exists(job => job.IsFor(uid));

    /// <param name="deleted">The deleted game's.</param>
    public static void Request(ApartmentSaveData? deleted)
    {
        var jobs = Load();
        foreach (var home in deleted?.Homes ?? [])
            Add(jobs, home.Place, home.user.Length > 0 ? home.user : AnyUid, home.doorCode);
        // The server may know of a flat that the save has lost.
        if (ServerLink.Choice != ServerLink.Nowhere && !jobs.Exists(static job => job.IsHere))
            Add(jobs, ServerLink.Place, CanPurchase ? MyUid : AnyUid, "");
        Store(jobs);
        TryProcess();
    }

    /// <summary>For a game that has its flat here after all: the deleted one has come back from this server's copy.</summary>
    public static void Cancel(string uid)
    {
        var jobs = Load();
        if (jobs.RemoveAll(job => job.IsFor(uid)) > 0)
            Store(jobs);
    }

    /// <param name="onDone">Gets true when nothing is left to do for the user who is signed in.</param>
    public static void TryProcess(Action<bool>? onDone = null)
    {
        if (!CanPurchase || !IsPendingFor(MyUid))
            onDone?.Invoke(CanPurchase || !IsPending);
        // The server's copy may be of the deleted game, and the player may choose to go on with that.
        else if (CloudSaveManager.Instance is { IsUndecided: true })
            onDone?.Invoke(false);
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
        foreach (var job in Load().Where(static job => job.IsFor(MyUid) && job.doorCode.Length > 0))
            DeleteDoorCode(job.doorCode);
        Cancel(MyUid);
        s_attempt.Finish(true);
    }

    private static void Add(List<Job> jobs, string server, string user, string doorCode)
    {
        jobs.RemoveAll(job => (job.server, job.user) == (server, user));
        jobs.Add(
            new()
            {
                server = server,
                user = user,
                doorCode = doorCode,
            }
        );
    }

    private static List<Job> Load()
    {
        var text = Prefs.GetText(PendingKey);
        if (text.Length == 0)
            return [];
        try
        {
            // An earlier version had one job, and noted only for whom.
            return text[0] == '['
                ? RecordJson.Read<List<Job>>(text) ?? []
                :
                [
                    new()
                    {
                        server = FormerServer.Place,
                        user = text,
                        doorCode = Prefs.GetText(DoorCodeKey),
                    },
                ];
        }
        catch (JsonException failure)
        {
            Log.Warning($"[ApartmentResetRelease] Записи освобождения не читаются: {failure.Message}");
            return [];
        }
    }

    private static void Store(List<Job> jobs)
    {
        Prefs.Delete(DoorCodeKey);
        if (jobs.Count > 0)
            Prefs.SetText(PendingKey, RecordJson.Write(jobs));
        else
            Prefs.Delete(PendingKey);
        Prefs.Flush();
    }
}

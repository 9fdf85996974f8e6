namespace Quarnby;

/// <summary>Takes a guest's flat along when he signs in to an account that was there before.</summary>
[Pending]
public static class GuestApartmentTransfer
{
    public static bool HasRecord => false;

    public static void Prepare(string guestDoorCode, Action<bool> onDone) => onDone(true);

    public static void Cancel(string reason) { }

    public static void SetDecision(bool localWins, SaveData? accountSave) { }

    public static void TryProcess(Action<bool> onDone) => onDone(true);
}

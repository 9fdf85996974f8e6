namespace Quarnby;

/// <summary>Gives back the flat of a game that is deleted.</summary>
[Pending]
public static class ApartmentResetRelease
{
    public static string DoorCodeIn(ApartmentSaveData? record) => "";

    public static void Request(string doorCode) { }
}

/*
 * Holds the state of one visit to a flat in static members. Enter fills them and Clear empties
 * them, both through Set, and both raise OnChanged only after the last field is written, so a
 * listener reads a complete state. OwnerNick is the exception: Enter leaves it as it is, and
 * whoever knows the nick assigns it.
 */
namespace Quarnby;

/// <summary>The flat that the player is in, and as whom. The loader fills and empties it; nothing of it is saved.</summary>
public static class ApartmentSession
{
    public enum Role
    {
        None = 0,
        Owner = 1,
        Guest = 2,
    }

    public static Signal OnChanged { get; } = new();

    public static bool IsInside { get; private set; }
    public static Role CurrentRole { get; private set; }
    public static string OwnerUid { get; private set; } = "";
    public static string OwnerNick { get; set; } = "";
    public static string BuildingId { get; private set; } = "";
    public static int Unit { get; private set; }
    /// <summary>
    /// It is -1 while there is no tier, because 0 would be a usable index.
    /// </summary>
    public static int TierIndex { get; private set; } = -1;
    public static string SceneName { get; private set; } = "";

    /// <summary>The public room that was left for an interior's. It outlasts the visit, for the way back.</summary>
    public static string? ReturnRoom { get; set; } = "";

    /// <summary>
    /// The role counts only together with IsInside.
    /// </summary>
    public static bool IsOwner => IsInside && CurrentRole == Role.Owner;
    public static bool IsGuest => IsInside && CurrentRole == Role.Guest;

    /// <summary>
    /// Raises no signal. ReturnRoom is emptied here separately because Empty, which Clear uses too,
    /// must leave it alone.
    /// </summary>
    [AtStart(StartStage.Earliest)]
    private static void ResetStatics()
    {
        Empty();
        ReturnRoom = "";
    }

    public static void Enter(Role role, string? ownerUid, string? buildingId, int unit, int tierIndex, string? sceneName)
    {
        IsInside = true;
        Set(role, ownerUid, buildingId, unit, tierIndex, sceneName);
        Log.Info($"[ApartmentSession] Внутри: {role}, {BuildingId}/{unit}, тир {tierIndex}, сцена {SceneName}");
        OnChanged.Raise();
    }

    public static void Clear()
    {
        // A repeated Clear, or one before any Enter, stops here, so listeners hear of one
        // departure once.
        if (!IsInside)
            return;
        Empty();
        Log.Info("[ApartmentSession] Вышли на улицу");
        OnChanged.Raise();
    }

    private static void Empty()
    {
        (IsInside, OwnerNick) = (false, "");
        Set(Role.None, null, null, 0, -1, null);
    }

    /// <summary>
    /// Turns null texts into "", so readers of the properties need no null checks.
    /// </summary>
    private static void Set(Role role, string? ownerUid, string? buildingId, int unit, int tierIndex, string? sceneName)
    {
        CurrentRole = role;
        OwnerUid = ownerUid ?? "";
        BuildingId = buildingId ?? "";
        Unit = unit;
        TierIndex = tierIndex;
        SceneName = sceneName ?? "";
    }
}

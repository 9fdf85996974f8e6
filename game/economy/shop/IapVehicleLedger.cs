namespace Quarnby;

/// <summary>The models of vehicles bought in the store that still wait to enter a save.</summary>
[Pending]
public static class IapVehicleLedger
{
    public static List<string>? PeekAll() => null;

    public static void Clear() { }
}

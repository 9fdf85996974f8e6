namespace Quarnby;

/// <summary>The skins bought in the store on this device.</summary>
[Pending]
public static class IapSkinLedger
{
    public static void AppendTo(List<string> target) { }

    public static bool IsOwned(string? skinId) => false;
}

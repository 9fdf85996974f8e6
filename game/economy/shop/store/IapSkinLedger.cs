namespace Quarnby;

/// <summary>The skins bought in the store on this device.</summary>
public static class IapSkinLedger
{
    public const string PrefsKey = "IapOwnedSkins";

    private static readonly DeviceLedger Skins = new(PrefsKey);

    public static void MarkOwned(string? skinId) => Skins.AddOnce(skinId);

    public static bool IsOwned(string? skinId) => Skins.Contains(skinId);

    public static void AppendTo(List<string> target) => Skins.AppendTo(target);
}

namespace Quarnby;

/// <summary>A customer of the catalog: who he is, when he begins to order, and what.</summary>
public sealed class ContractNPCData
{
    public string npcId = "";
    public string displayName = "";
    public string nameLocKey = "";

    /// <summary>Made when it is first shown.</summary>
    public Func<Sprite?>? portrait;
    public string introText = "";
    public string introLocKey = "";
    public string requiredUnlockId = "";
    public int minPlayerLevel = 1;
    public long minOilSoldBarrels;

    /// <summary>The regular ones are offered in turn, in this order.</summary>
    public ContractData[] contracts = [];

    /// <summary>He rests after a contract, how long depends on which.</summary>
    public float LongestRestSeconds => 60 * contracts.Select(static contract => contract.cooldownRealMinutes).DefaultIfEmpty().Max();
    public string DisplayName => TextOf(nameLocKey, "name", displayName.Length > 0 ? displayName : npcId);
    public string Role => TextOf("", "role", "");
    public string IntroText => TextOf(introLocKey, "intro", introText);

    private string TextOf(string ownKey, string part, string fallback) =>
        Loc.GetOr(ownKey.Length > 0 ? ownKey : $"npc_{npcId}_{part}", fallback);
}

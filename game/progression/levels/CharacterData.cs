namespace Quarnby;

/// <summary>A character class: what it is good at, and what its company brings others.</summary>
public sealed class CharacterData
{
    public string characterId = "";
    public string displayName = "";
    public string localizationKey = "";
    public string description = "";
    public Node? modelTemplate;

    /// <summary>As a look that is bought, in gems or in the store.</summary>
    public int gemPrice;
    public string iapProductId = "";
    public string iapFallbackPriceString = "$4.99";

    public CharacterBonusEntry[] bonuses = [];

    /// <summary>What the others of a party get.</summary>
    public CharacterBonusEntry[] partyAuras = [];
    public string partyAuraTitle = "";

    /// <summary>Taken when it is first shown.</summary>
    public Func<Sprite>? portrait;

    public Sprite? icon => portrait?.Invoke();
    public string LocalizedName => localizationKey.Length == 0 ? displayName : Loc.GetOr(localizationKey, displayName);
    public string LocalizedDescription => Loc.GetOr($"character_{characterId}_desc", description);
    public bool HasPartyAura => partyAuras.Length > 0;
    public string LocalizedPartyAuraTitle =>
        Loc.GetOr($"party_aura_{characterId}_title", partyAuraTitle.Length > 0 ? partyAuraTitle : LocalizedName);
}

/*
 * Works out the bonuses that the classes in a party share, and shows them on the buff HUD.
 * RebuildMembers calls RebuildAuras, which collects the distinct classes in _auras, multiplies
 * their bonuses into _auraMults and then calls RefreshAuraHud. GetAuraMult only reads the result.
 * _shownAuraIds remembers which icons were put up here, so that no others are taken down.
 */
namespace Quarnby;

// What the members' classes give to all of them. Different classes multiply; the same one counts once.
public sealed partial class PartyManager
{
    public const string AuraBuffPrefix = "party_aura_";

    /// <summary>
    /// The highest enum value plus one, so that a type can index _auraMults directly even if the
    /// values have gaps.
    /// </summary>
    private static readonly int BonusKinds = (int)Enum.GetValues<CharacterBonusType>().Max() + 1;

    private readonly float[] _auraMults = [.. Enumerable.Repeat(1f, BonusKinds)];
    private readonly List<CharacterData> _auras = new(MaxMembers);
    private readonly List<string> _shownAuraIds = new(MaxMembers);
    private bool _auraHudDirty;

    /// <summary>What the party adds to a <see cref="CharacterBonusType"/>.</summary>
    public float GetAuraMult(int type) => (uint)type < _auraMults.Length ? _auraMults[type] : 1;

    public void GetAuraClasses(List<string> into) => FillWithClasses(into, IsInParty ? _members.Select(static m => m.characterId) : []);

    /// <summary>The classes that one would get by joining.</summary>
    public void GetInviteAuraClasses(Invite invite, List<string> into)
    {
        // PartyOf gives an empty id for players without a party, so an empty invite.partyId would
        // match them all.
        var theirs = Rooms.Others.Where(player => invite.partyId.Length > 0 && PartyOf(player) == invite.partyId);
        // The inviter is added separately, since they may have no party yet; if they have one,
        // Distinct drops the repeat.
        FillWithClasses(into, theirs.Select(static player => MemberOf(player).characterId).Prepend(invite.fromCharacterId));
    }

    public static string FormatAuraEffects(CharacterData? character) =>
        character is { HasPartyAura: true }
            ? Loc.Join(" · ", character.partyAuras.Select(FormatEffect))
            : Loc.GetOr("party_invite_no_aura", "у этого класса нет ауры");

    private static string FormatEffect(CharacterBonusEntry entry)
    {
        var percent = CharacterBonusFormatter.Signed(entry.percent);
        return Loc.Line($"{percent} {CharacterBonusFormatter.GetBonusTypeName(entry.type)}");
    }

    private static void FillWithClasses(List<string> into, IEnumerable<string> characterIds)
    {
        into.Clear();
        into.AddRange(characterIds.Where(static id => id.Length > 0).Distinct());
    }

    private void RebuildAuras()
    {
        // Starts from 1 again, or each rebuild would multiply onto the last. A player alone, or a
        // class that this game doesn't know, adds nothing.
        Array.Fill(_auraMults, 1);
        _auras.Clear();
        foreach (var member in _members)
            if (IsInParty && GetCharacter(member.characterId) is { HasPartyAura: true } character && !_auras.Contains(character))
                _auras.Add(character);
        // Two classes with 10 and 20 percent for one type give 1.1 × 1.2 = 1.32. The cast to uint
        // makes a negative type huge, so one comparison rejects both ends.
        foreach (var (type, percent) in _auras.SelectMany(static character => character.partyAuras))
            if ((uint)type < _auraMults.Length)
                _auraMults[(int)type] *= 1 + (percent / 100);
        RefreshAuraHud();
    }

    private void RefreshAuraHud()
    {
        // While there is no HUD, the flag makes Frame try again at its next poll.
        _auraHudDirty = ActiveBuffsHudUI.Instance is null;
        if (ActiveBuffsHudUI.Instance is not { } hud)
            return;
        var wanted = MultiplayerConnector.Instance is { PartyAuraHudIcons: true } ? _auras : [];
        foreach (var character in wanted)
            if (!hud.IsShown(BuffIdOf(character)))
                ShowAura(hud, character);
        // Must run before the list is cleared, because it compares the old icons with the wanted
        // ones.
        foreach (var id in _shownAuraIds.Except(wanted.Select(BuffIdOf)))
            hud.HideBuff(id);
        _shownAuraIds.Clear();
        _shownAuraIds.AddRange(wanted.Select(BuffIdOf));
    }

    private void RewordAuras()
    {
        // An empty list means that no icons are up, and a change of language must not bring them
        // up.
        if (_shownAuraIds.Count > 0 && ActiveBuffsHudUI.Instance is { } hud)
            _auras.ForEach(character => ShowAura(hud, character));
    }

    private static string BuffIdOf(CharacterData character) => AuraBuffPrefix + character.characterId;

    private static void ShowAura(ActiveBuffsHudUI hud, CharacterData character)
    {
        var effects = FormatAuraEffects(character);
        var description = Loc.GetOr(
            "party_buff_desc",
            "Аура класса «{0}»: {1}. Действует, пока пати в одной комнате.",
            character.LocalizedName,
            effects
        );
        hud.ShowBuff(BuffIdOf(character), character.icon, PartyColor, character.LocalizedPartyAuraTitle, description, effects);
    }
}

namespace Quarnby;

/// <summary>A computer opponent: who it is, how it plays, and for what.</summary>
public sealed class BilliardNpcProfile
{
    /// <summary>A key of the save.</summary>
    public string npcId = "";

    /// <summary>The lines have the same key with "_intro" and "_raise".</summary>
    public string nameKey = "";
    public string displayName = "Дед из бара";
    public string introLine = "Ну что, сыграем партейку?";
    public Func<Sprite?>? portrait;

    public BilliardAiSkill skill = BilliardAiSkill.Medium;
    public bool npcBreaksFirst;
    public int unlockLevel = 1;

    /// <summary>0 is a free game.</summary>
    public int[] stakeOptions = [0, 5000, 25000];
    public int winExp = 20;
    public int winBonusMoney;
    public int firstWinBonusMoney = 10000;

    /// <summary>He plays badly until the player has won some paid games, and then once in earnest, for much more.</summary>
    public bool isHustler;
    public BilliardAiSkill hustlerWeakSkill = BilliardAiSkill.Weak;
    public int hustlerRaiseAfterWins = 2;
    public int hustlerRaiseMultiplier = 10;
    public string hustlerRaiseLine = "Везёт тебе... А давай-ка по-крупному?";

    public string NpcId => npcId;
    public string DisplayName => Translated("", displayName);
    public bool IsUnlocked => (PlayerLevelSystem.Instance?.Level ?? 1) >= unlockLevel;

    public string Line(bool raised) => raised ? Translated("_raise", hustlerRaiseLine) : Translated("_intro", introLine);

    public BilliardAiSkill SkillFor(bool raised) => isHustler && !raised ? hustlerWeakSkill : skill;

    private string Translated(string suffix, string original) => nameKey == "" ? original : Loc.GetOr(nameKey + suffix, original);
}

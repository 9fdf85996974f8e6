namespace Quarnby.Content;

/// <summary>The five who play for money, from the weakest up. A good player earns less here than at work.</summary>
public static class PoolOpponents
{
    public static readonly (BilliardNpcProfile Profile, PersonLook Look)[] All =
    [
        Opponent(
            new("worker", "shirt #3D6E9E, bib #4A4038, glove #D0946C, hair #3A2A1E", "hair_short") { Helmet = false, Width = 1.1f },
            new()
            {
                npcId = "trucker",
                displayName = "Дальнобойщик Гена",
                introLine = "До погрузки десять минут. Ставь пирамиду.",
                skill = BilliardAiSkill.Weak,
                stakeOptions = [0, 1000, 3000],
                winExp = 10,
                firstWinBonusMoney = 3000,
            }
        ),
        Opponent(
            new("worker", "shirt #EBDDC0, bib #5B4636, hair #C9C6C0, glove #D9A27C, skin #D9A27C", "hair_short")
            {
                Helmet = false,
                Beard = true,
            },
            new()
            {
                npcId = "grandpa",
                unlockLevel = 8,
                stakeOptions = [0, 5000, 15000],
            }
        ),
        Opponent(
            new("businessman", "suit #C2337A, lapel #F2C23D, tie #2FB9A3, hair #1E1816", "hair_slick") { Belly = 0.3f, Width = 0.9f },
            new()
            {
                npcId = "hustler",
                displayName = "Везунчик Эдик",
                introLine = "Да я почти не играю. По маленькой?",
                unlockLevel = 20,
                skill = BilliardAiSkill.Strong,
                isHustler = true,
                stakeOptions = [2000, 5000],
                winExp = 25,
                firstWinBonusMoney = 8000,
            }
        ),
        Opponent(
            Townsfolk.Woman with
            {
                Colours = "jacket #3F6B8C, stripe #F2EEE4, paper #3F6B8C, pants #3A3D44, hair #A8522A",
                Glasses = true,
            },
            new()
            {
                npcId = "surveyor",
                displayName = "Маркшейдер Вера",
                introLine = "Это всего лишь углы. Показать?",
                unlockLevel = 35,
                skill = BilliardAiSkill.Strong with { angleNoiseDeg = 0.5f, candidatesToSimulate = 4, positionWeight = 0.7f },
                stakeOptions = [0, 10000, 40000],
                winExp = 35,
                firstWinBonusMoney = 30000,
            }
        ),
        Opponent(
            new("businessman", "suit #1C1D21, lapel #34373B, tie #7A1F2B, hair #D5D3CE, skin #D0946C", "hair_slick") { Belly = 0.4f },
            new()
            {
                npcId = "champion",
                displayName = "Маэстро",
                introLine = "Разбиваю я. Кий вам может не понадобиться.",
                unlockLevel = 60,
                skill = BilliardAiSkill.Strong with { angleNoiseDeg = 0.2f, mistakeChance = 0 },
                npcBreaksFirst = true,
                stakeOptions = [25000, 100000],
                winExp = 60,
                winBonusMoney = 5000,
                firstWinBonusMoney = 100000,
            }
        ),
    ];

    private static (BilliardNpcProfile, PersonLook) Opponent(PersonLook look, BilliardNpcProfile profile)
    {
        profile.nameKey = $"billiards_npc_{profile.npcId}";
        profile.portrait = () => Pictures.Of(FigureKinds.Human, look, Photo.Portrait with { Icon = "person" });
        return (profile, look);
    }
}

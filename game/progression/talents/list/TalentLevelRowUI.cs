/*
 * Shows one profession's level, its experience bar and a hint on how to earn more. Set rewrites
 * the whole row from the values passed in and takes the last part of the hint from SourceHint,
 * which picks a text by profession.
 */
namespace Quarnby;

/// <summary>A profession's level, and where its experience comes from.</summary>
public sealed partial class TalentLevelRowUI : Widget
{
    public Label titleText = null!;
    public Label expText = null!;
    public Image fillImage = null!;
    public Label hintText = null!;
    public Image iconImage = null!;

    public static string SourceHint(ProfessionType profession) =>
        profession switch
        {
            ProfessionType.Oil => Loc.GetOr("talent_xp_src_oil", "Опыт идёт за бочки, вышки, бурение, НПЗ и товары химии."),
            ProfessionType.Mine => Loc.GetOr(
                "talent_xp_src_mine",
                "Опыт идёт за добычу камня и руды, погрузку, дробилку, плавильню и кузницу."
            ),
            ProfessionType.Wood => Loc.GetOr("talent_xp_src_wood", "Опыт идёт за рубку, погрузку брёвен, пилораму и столярные товары."),
            _ => Loc.GetOr("talent_farm_soon", "Фермер — этап 2: поле, мельница и пекарня появятся позже"),
        };

    public void Set(ProfessionType profession, int level, int maxLevel, int expInLevel, int expToNext, Sprite? icon, Color accent)
    {
        // A next step of zero or less counts as maxed too, which also keeps the division for the
        // bar away from zero.
        var isMaxed = level >= maxLevel || expToNext <= 0;
        titleText.Text = Loc.GetOr("profession_level_up", "{0}: уровень {1}", ProfessionUtil.LocalizedName(profession), level);
        expText.Text = isMaxed
            ? Loc.GetOr("rig_upgrade_max_level", "Максимальный уровень")
            : Loc.GetOr("talent_lvl_row_exp", "Опыт {0} / {1}", expInLevel, expToNext);
        fillImage.Color = accent;
        // The cast keeps the fraction: 30 of 120 fills 0.25, where integer division would give 0.
        // Experience beyond the step is clamped to a full bar.
        fillImage.FillAmount = isMaxed ? 1 : Maths.Clamp01((float)expInLevel / expToNext);
        hintText.Text =
            $"{Loc.GetOr("talent_lvl_row_hint", "Каждый уровень даёт 1 очко талантов и +1 к уровню игрока.")} {SourceHint(profession)}";
        // Without a new icon the sprite already on the image is passed back, so a null icon does
        // not wipe it.
        iconImage.ShowOrHide(icon ?? iconImage.Sprite);
    }
}

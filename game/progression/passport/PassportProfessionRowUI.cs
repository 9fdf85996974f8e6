/*
 * Draws one profession's row and raises OnClicked with that profession. PassportParts.Place finds
 * the row's place through DesignIndex; the panel then calls Bind and ApplyStyle, and Set fills in
 * the numbers and may be called again at each change.
 */
namespace Quarnby;

/// <summary>A profession in the passport: its level, the way to the next, and the talent points that wait.</summary>
public sealed class PassportProfessionRowUI : Widget
{
    public const float RowH = 76;

    /// <summary>
    /// In the order of the enum's values; a row's index in the passport is a position in this
    /// array.
    /// </summary>
    public static readonly string[] Ids = [.. Enum.GetValues<ProfessionType>().Select(ProfessionUtil.Id)];

    public Button button = null!;
    public Image iconImage = null!;
    public Image accentImage = null!;
    public Label nameText = null!;
    public Label levelText = null!;
    public Image barFill = null!;
    public Label expText = null!;
    public Node pointsBadge = null!;
    public Label pointsText = null!;

    /// <summary>Below 0 the object's name says which profession it shows.</summary>
    public int professionIndex = -1;

    public Signal<ProfessionType> OnClicked { get; } = new();

    public ProfessionType Profession { get; private set; }

    /// <summary>
    /// The cast to uint turns -1 into a huge number, so one comparison rejects both negative and
    /// too large indexes. Then the object's name decides, and a name that fits no id gives -1.
    /// </summary>
    public int DesignIndex =>
        (uint)professionIndex < Ids.Length
            ? professionIndex
            : Array.IndexOf(Ids, PassportStats.IdFromObjectName(Node.Name, PassportStats.RowPrefix));

    /// <summary>
    /// Profession is read at the click, so Bind may come after this.
    /// </summary>
    protected override void Prepare() => Listen(button.Clicked, () => OnClicked.Raise(Profession));

    public void Bind(ProfessionType profession) => Profession = profession;

    public void ApplyStyle(Sprite? icon, Color accent)
    {
        iconImage.ShowOrHide(icon);
        accentImage.Color = barFill.Color = accent;
    }

    /// <param name="soon">The profession can't be practised yet.</param>
    public void Set(int level, int expInLevel, int expToNext, int freePoints, bool soon)
    {
        // "Soon" wins over the maximum, and expToNext below 1 means the top level, which also
        // keeps the division from meeting zero. With 30 of 120 the bar fills to 0.25.
        nameText.Text = ProfessionUtil.LocalizedName(Profession);
        levelText.Text = Loc.GetOr("talent_level_fmt", "ур. {0}", level);
        (expText.Text, barFill.FillAmount) =
            soon ? (Loc.GetOr("talent_soon", "скоро"), 0)
            : expToNext < 1 ? (Loc.GetOr("prof_hud_max", "максимум"), 1)
            : (PassportStats.Of(expInLevel, expToNext), Maths.Clamp01((float)expInLevel / expToNext));
        (pointsBadge.IsActive, pointsText.Text) = (freePoints > 0, $"+{freePoints}");
    }
}

/*
 * Draws one flat of the house as a row: who lives there, his company, when he was last seen, and a
 * button for writing to him. Show fills the row and keeps the record, and a press on the button
 * later uses that record, so the letter goes to the resident shown last. Names and companies pass
 * through SanitizeName before they are drawn.
 */
namespace Quarnby;

/// <summary>A flat in the list of residents.</summary>
public sealed class ApartmentResidentRowUI : Widget
{
    public Image background = null!;
    public Label numberText = null!;
    public Label nickText = null!;
    public Label companyText = null!;
    public Image logoImage = null!;
    public Label seenText = null!;
    public Button letterButton = null!;

    public Color rowColor = Theme.Card,
        rowFreeColor = Color.White.WithAlpha(0.025f),
        rowMineColor = Theme.Gold.WithAlpha(0.16f);

    /// <summary>
    /// Null until the first Show. Unit answers 0 until then, and a press on the letter button does
    /// nothing.
    /// </summary>
    private ApartmentUnitInfo? _resident;

    public int Unit => _resident?.unit ?? 0;

    protected override void Prepare() => Listen(letterButton.Clicked, OnLetterClicked);

    /// <summary>
    /// A time of zero or less is ruled out first, as it would otherwise count as an age of decades.
    /// The divisions drop the remainder: 7200 seconds give 2 hours, and 90000 seconds give 1 day. A
    /// time slightly ahead of this clock gives a negative age and counts as recent.
    /// </summary>
    public static string FormatSeen(long seenUnix) =>
        (GameClock.UtcNowUnix - seenUnix) switch
        {
            _ when seenUnix <= 0 => "",
            < TimeSpan.SecondsPerHour => Loc.GetOr("apt_seen_now", "в сети недавно"),
            < TimeSpan.SecondsPerDay and var age => Loc.GetOr("apt_seen_hours_fmt", "был {0} ч назад", age / TimeSpan.SecondsPerHour),
            var age => Loc.GetOr("apt_seen_days_fmt", "был {0} дн. назад", age / TimeSpan.SecondsPerDay),
        };

    public void Show(ApartmentManager flats, ApartmentUnitInfo info)
    {
        _resident = info;
        var isMine = flats.LivesHere && flats.Unit == info.unit;
        var floor = Loc.GetOr("apt_row_floor_fmt", "{0} эт.", flats.Building.FloorOf(info.unit));
        numberText.Text = $"{Loc.GetOr("apt_row_unit_fmt", "кв. {0}", info.unit)}\n<size=70%>{floor}</size>";
        nickText.Text = info.IsFree ? Loc.GetOr("apt_row_free", "Свободно") : NameOf(info, isMine);
        nickText.Color = info.IsFree ? Theme.Text2 : Theme.Text;
        companyText.Text = info.IsFree ? ApartmentPanelUI.TierName(flats, info.unit) : ApartmentPanelUI.SanitizeName(info.company);
        // Tested on the finished text, so a name that cleaning leaves empty hides its label too.
        companyText.Node.IsActive = companyText.Text.Length > 0;
        seenText.Text = FormatSeen(info.seenUnix);
        ApplyLogo(info.logoIndex, hasCompany: info.company.Length > 0);
        background.Color =
            isMine ? rowMineColor
            : info.IsFree ? rowFreeColor
            : rowColor;
        // A letter needs somebody else at the other end: a free flat has no reader, and the
        // player's own would write to himself.
        letterButton.Node.IsActive = !info.IsFree && !isMine && MailboxManager.Instance is { IsAvailable: true };
    }

    private static string NameOf(ApartmentUnitInfo info, bool isMine)
    {
        // Trimming removes the space left at the end when there are no stars to show.
        var name = $"{ApartmentPanelUI.SanitizeName(info.nick)} {FurnitureTexts.Stars(info.comfort)}".TrimEnd();
        return isMine ? Loc.Line($"{name} · {Loc.GetOr("apt_row_you", "Это вы")}") : name;
    }

    /// <summary>
    /// No company, no manager or an index outside the list all end in null, so a bad index does not
    /// throw.
    /// </summary>
    private void ApplyLogo(int logoIndex, bool hasCompany) =>
        logoImage.ShowOrHide(hasCompany ? CompanyManager.Instance?.availableLogos.ElementAtOrDefault(logoIndex)?.icon : null);

    private void OnLetterClicked()
    {
        if (_resident is { IsFree: false } resident)
            MailComposePanelUI.Show(resident.ownerUid, resident.nick, resident.unit);
    }
}

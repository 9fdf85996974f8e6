using CodeResult = Quarnby.ApartmentInviteManager.CodeResult;

namespace Quarnby;

// The list of all flats, and the way to a friend's by its door code.
public sealed partial class ApartmentPanelUI
{
    public const float RowHeight = 96,
        RowSpacing = 6,
        RowPadding = 6;

    public VirtualListUI residentsList = null!;
    public Label residentsEmptyText = null!;
    public TextInput codeInput = null!;
    public Button codeEnterButton = null!;
    public LetterKeys? letterKeys;

    private void PrepareResidents()
    {
        residentsList.Init(BindResidentRow);
        codeInput.MaxLength = ApartmentManager.DoorCodeLength;
        codeInput.Accepts = char.IsAsciiLetterOrDigit;
        Listen(codeInput.TextChanged, _ => OnCodeTyped());
        Listen(codeInput.Submitted, _ => OnEnterCodeClicked());
        Listen(codeEnterButton.Clicked, OnEnterCodeClicked);
    }

    private void RefreshResidents(ApartmentManager flats)
    {
        RefreshCodeEntry();
        residentsEmptyText.Node.IsActive = !flats.UnitsLoaded;
        residentsEmptyText.Text = flats.IsCloudAvailable ? LoadingText : $"{OfflineText}\n{Loc.Get("apt_needs_server")}";
        residentsList.SetCount(flats.UnitsLoaded ? flats.TotalUnits : 0, resetScroll: residentsList.Count == 0);
    }

    private static void BindResidentRow(int index, Node row)
    {
        if (Manager?.GetUnit(index + 1) is { } info)
            row.Get<ApartmentResidentRowUI>()?.Show(Manager, info);
    }

    private void OfferLetters()
    {
        if (Input.Device != InputDevice.Gamepad || CurrentTab != Tab.Residents || !codeInput.IsInteractable)
            HideLetters();
        else if (TextInput.Focused == codeInput)
            letterKeys?.Node.IsActive = true;
    }

    private void HideLetters() => letterKeys?.Node.IsActive = false;

    private void OnCodeTyped()
    {
        RefreshCodeEntry();
        if (letterKeys is { Node.IsActive: true } && codeEnterButton.IsInteractable)
            Interface.Selected = codeEnterButton;
    }

    private void RefreshCodeEntry()
    {
        codeInput.IsInteractable = CanVisit;
        codeEnterButton.IsInteractable =
            CanVisit
            && codeInput.Text.Trim().Length == ApartmentManager.DoorCodeLength
            && !ApartmentInviteManager.Instance!.IsCodeJoinPending;
    }

    private void OnEnterCodeClicked()
    {
        if (!codeEnterButton.IsInteractable || ApartmentInviteManager.Instance is not { } visits)
            return;
        AnalyticsManager.Track("apt_code_enter");
        Toast(Loc.GetOr("apt_code_checking", "Проверяем код…"));
        visits.TryEnterByCode(codeInput.Text.Trim().ToUpperInvariant(), OnCodeResult);
        RefreshCodeEntry();
    }

    private void OnCodeResult(CodeResult result)
    {
        if (IsDestroyed)
            return;
        if (result == CodeResult.Entered)
        {
            codeInput.Text = "";
            Close();
        }
        Toast(CodeMessage(result));
        RefreshCodeEntry();
    }

    // That the owner is away, the rooms have said already.
    private static string? CodeMessage(CodeResult result) =>
        result switch
        {
            CodeResult.Entered or CodeResult.OwnerAway => null,
            CodeResult.Offline => NotOnlineText,
            CodeResult.InvalidFormat => Loc.GetOr("apt_code_invalid", "Код — 5 символов"),
            CodeResult.NotFound => Loc.GetOr("apt_code_not_found", "Такого кода нет"),
            CodeResult.OwnCode => Loc.GetOr("apt_code_own", "Это ваш собственный код"),
            CodeResult.Busy => Loc.GetOr("apt_enter_busy", "Вы уже внутри"),
            _ => Loc.GetOr("apt_enter_failed", "Не удалось загрузить интерьер"),
        };
}

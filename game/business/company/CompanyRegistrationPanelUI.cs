/*
 * Runs one form for two tasks, registering a company and editing it, told apart by _editMode. Open
 * and OpenEditMode both lead to Begin, which stores the callbacks, clears what the last use left
 * behind, shows the window and fills in the heading, name, logos and payment. While the form is
 * open, a change in money refreshes the payment part. A successful signing sets _completed, and
 * Close goes by it to choose the callback to call.
 */
namespace Quarnby;

/// <summary>The paper on which the company is registered, and later gets another name or logo.</summary>
public sealed partial class CompanyRegistrationPanelUI : WindowPanel<CompanyRegistrationPanelUI>
{
    private const float SoundVolumeScale = 0.4f;
    private const string AnalyticsSource = "company_registration";

    public Label registrationNumberText = null!;
    public TextInput companyNameInput = null!;
    public LetterKeys letterKeys = null!;
    public int maxNameLength = 24;
    public RowList<CompanyLogoSlotUI> logoSlots = null!;
    public Label feeText = null!,
        playerMoneyText = null!;
    public Button signButton = null!,
        payWithGemsButton = null!;
    public Label signButtonText = null!,
        payWithGemsButtonText = null!;
    public TimedMessage messagePanel = null!;
    public Rectangle stamp = null!;
    public float fadeInDuration = 0.4f,
        fadeOutDuration = 0.25f;

    private Action? _onRegistrationComplete,
        _onCancel;
    /// <summary>
    /// Not reset when a registration begins, so a choice made before cancelling is still there at
    /// the next opening.
    /// </summary>
    private int _selectedLogoIndex;
    private bool _editMode,
        _completed;

    public Label titleText => window.title;

    protected override WindowFade Fade => new(fadeInDuration, fadeOutDuration, LocksWhileComing: true);

    protected override void Prepare()
    {
        Listen(signButton.Clicked, OnSignClicked);
        Listen(payWithGemsButton.Clicked, OnPayWithGemsClicked);
        // Submitting the field goes through the button, so both share one path.
        Listen(companyNameInput.Submitted, _ => signButton.Click());
    }

    protected override void Frame()
    {
        // With a gamepad and the focus elsewhere the keys stay as they are; otherwise they would
        // vanish as soon as the focus left the field for a letter.
        if (Input.Device != InputDevice.Gamepad)
            letterKeys.Node.IsActive = false;
        else if (TextInput.Focused == companyNameInput)
            letterKeys.Node.IsActive = true;
    }

    protected override void ListenWhileOpen(Subscriptions events) => events.Listen(PlayerWallet.Instance?.OnMoneyChanged, MoneyChanged);

    /// <summary>One of the two is called, once: after a success when the form has closed, or when it is closed without one.</summary>
    public void Open(Action? onComplete, Action? onCanceled) => Begin(editMode: false, onComplete, onCanceled);

    public void OpenEditMode(Action? onComplete, Action? onCanceled) => Begin(editMode: true, onComplete, onCanceled);

    /// <summary>
    /// Opens without callbacks; Close copes with null.
    /// </summary>
    public void TestOpen() => Open(null, null);

    public override void Close()
    {
        // Chosen and cleared before anything else, so a second Close calls nobody, and callbacks
        // set by a reopening inside the answer aren't wiped.
        var answer = _completed ? _onRegistrationComplete : _onCancel;
        (_onRegistrationComplete, _onCancel) = (null, null);
        StopRoutines();
        companyNameInput.Blur();
        MonetizationAnalytics.ResetShortfallScope(this);
        base.Close();
        // Called last, when the window is closed, so the callback may open another one or this one
        // again.
        answer.Raise();
    }

    protected override void CloseAsked()
    {
        // After a success the player can't close the form early; Succeed does so itself once the
        // stamp has been seen.
        if (!_completed)
            Close();
    }

    private void Begin(bool editMode, Action? onComplete, Action? onCanceled)
    {
        if (CompanyManager.Instance is not { } company)
        {
            Log.Error("[CompanyRegistrationPanelUI] CompanyManager.Instance == null! Создайте объект с CompanyManager.");
            return;
        }
        // A Succeed left over from the last use would otherwise close the form that is just
        // opening.
        StopRoutines();
        (_onRegistrationComplete, _onCancel) = (onComplete, onCanceled);
        (_editMode, _completed) = (editMode, false);
        // Must come before ShowPayment, which may already report a shortage for this opening.
        MonetizationAnalytics.ResetShortfallScope(this);
        ShowWindow();
        messagePanel.Hide();
        stamp.Node.IsActive = false;
        ShowHeading(company.Data);
        ShowName(company.Data);
        ShowLogos(company);
        ShowPayment(company);
        PlaySound("company_paper");
    }

    private void ShowHeading(CompanyData data)
    {
        titleText.Text = _editMode ? Loc.GetOr("company_edit_title", "Данные компании") : Loc.Get("char_company_registration");
        // The certificate that is signed bears the number that was read.
        if (data.registrationNumber.Length == 0)
            data.GenerateRegistrationNumber();
        // The number is drawn at the first opening and stays in the record, so cancelling and
        // returning shows the same one.
        registrationNumberText.Text = Loc.GetOr("company_reg_number_exact", "REGISTRATION NO. {0}", data.registrationNumber);
    }

    private void ShowName(CompanyData data)
    {
        // Typing by gamepad is slow, so it is offered a name; pressing the field brings the letters.
        letterKeys.Node.IsActive = false;
        var canType = Input.Device != InputDevice.Gamepad;
        companyNameInput.MaxLength = maxNameLength;
        // A new registration starts empty with a keyboard; editing, or a gamepad, starts from the
        // name in the record, which is the default until something replaces it.
        companyNameInput.Text = _editMode || !canType ? data.companyName : "";
        if (canType)
            Run(FocusName());
    }

    private IEnumerator<Wait> FocusName()
    {
        // The window is locked while it fades in, and focus has to wait until the field can take
        // it.
        yield return Wait.Until(() => companyNameInput.IsUsable);
        companyNameInput.Focus();
    }

    private void ShowLogos(CompanyManager company)
    {
        // Editing starts from the company's own logo; registering keeps the last selection.
        if (_editMode)
            _selectedLogoIndex = Math.Max(0, company.Data.logoIndex);
        if (company.AvailableLogos.Length == 0)
            Log.Warning("[CompanyRegistrationPanelUI] Нет доступных логотипов! Добавьте CompanyLogo в CompanyManager.AvailableLogos");
        // The position in AvailableLogos is what gets selected and later stored, so the cells must
        // keep the order of that array.
        logoSlots.Show(
            company.AvailableLogos.Index(),
            (cell, logo) => cell.Setup(logo.Item, logo.Index == _selectedLogoIndex, () => SelectLogo(logo.Index))
        );
    }

    private void SelectLogo(int index)
    {
        _selectedLogoIndex = index;
        // Goes through the whole list so that the cell chosen before loses its border. Cell i
        // stands for logo i, as ShowLogos filled them in order.
        for (var i = 0; i < logoSlots.Count; i++)
            logoSlots[i].SetSelected(i == index);
    }

    private void MoneyChanged(int money)
    {
        // Once signed, the button would otherwise read that the company is already registered,
        // over the text that Succeed has set.
        if (CompanyManager.Instance is { } company && !_completed)
            ShowPayment(company);
    }

    private void ShowPayment(CompanyManager company)
    {
        feeText.Text =
            !_editMode ? Loc.Get("company_sign_and_pay", company.RegistrationCost)
            : company.RenameCost < 1 ? Loc.GetOr("company_rename_free", "Смена данных: бесплатно")
            : Loc.GetOr("company_rename_fee", "Смена данных: ${0:N0}", company.RenameCost);
        if (PlayerWallet.Instance is { } wallet)
            playerMoneyText.Text = Loc.Get("company_your_balance", wallet.Money);
        ShowSignButton(company);
        // Gems pay for a registration, not for a change of data.
        payWithGemsButton.Show(!_editMode && !company.IsRegistered);
        payWithGemsButtonText.Text = Loc.Get("company_pay_with_gems", company.RegistrationCostGems);
    }

    private void ShowSignButton(CompanyManager company)
    {
        var canSign = _editMode ? company.CanRebrand() : company.CanRegister();
        signButton.IsInteractable = canSign;
        // The order of the cases matters: saving comes before signing, and the shortage of money
        // is what remains when nothing else explains the refusal.
        signButtonText.Text =
            canSign && _editMode ? Loc.GetOr("company_save_changes", "Сохранить")
            : canSign ? Loc.Get("company_sign")
            : company.IsRegistered && !_editMode ? Loc.Get("company_already_registered")
            : Loc.Get("company_not_enough_money");
        // A shortage is reported just when money is what stands in the way: the company must be
        // unregistered for a registration and registered for an edit. The fee's own signal is left
        // out through _isPaying.
        if (canSign || company.IsRegistered != _editMode || PlayerWallet.Instance is not { } wallet || _isPaying)
            return;
        var (source, fee) = _editMode ? ("company_rebrand", company.RenameCost) : (AnalyticsSource, company.RegistrationCost);
        // This runs again with each change in money; the scope, which Begin and Close reset, keeps
        // it to one report per opening.
        MonetizationAnalytics.TrackShortfallOnce("money", source, fee, wallet.Money, this);
    }

    /// <summary>
    /// The scale multiplies the form's own volume: 0.5 for the success sound gives 0.5 × 0.4 = 0.2.
    /// </summary>
    private static void PlaySound(string id, float scale = 1) => GameSfx.Play2D(id, scale * SoundVolumeScale);
}

/*
 * Takes the form from a click to a signed paper. Both buttons need a valid name and a form that
 * isn't completed. Money is charged inside CompanyManager; gems go through the confirmation dialog
 * if there is one, and a player short of them is sent to the shop. An attempt that is carried out
 * ends in Conclude, which shows an error and leaves the form open, or runs Succeed, which stamps
 * the paper and closes it.
 */
namespace Quarnby;

// The two ways to pay, and what follows.
public sealed partial class CompanyRegistrationPanelUI
{
    private const float MessageSeconds = 2;

    /// <summary>The wallet tells of the fee before the company is registered, which would look like a shortage.</summary>
    private bool _isPaying;

    private void OnSignClicked()
    {
        if (CompanyManager.Instance is not { } company)
        {
            Log.Error("[CompanyRegistrationPanelUI] CompanyManager.Instance == null в OnSignClicked!");
            return;
        }
        // The form stays in view for two seconds after a success, and a click in that time mustn't
        // start another payment.
        if (_completed || CheckedName() is not { } name)
            return;
        // The flag has to span the whole call, because the wallet's signal arrives while the call
        // is still running.
        _isPaying = true;
        var isDone = _editMode ? company.TryRebrandCompany(name, _selectedLogoIndex) : company.RegisterCompany(name, _selectedLogoIndex);
        _isPaying = false;
        Conclude(isDone);
    }

    private void OnPayWithGemsClicked()
    {
        if (_completed || CompanyManager.Instance is not { } company || CheckedName() is not { } name)
            return;
        // Read once, so the price asked and the gems given back are the same number.
        var price = company.RegistrationCostGems;
        if (PlayerWallet.Instance?.HasGems(price) != true)
            OfferGems(price);
        else if (HardCurrencyConfirmUI.Instance is { } dialog)
        {
            var question = Loc.Get("company_registration_of", name);
            dialog.Show(Loc.Get("company_pay_license_gems"), question, price, () => RegisterPaid(name, price), source: AnalyticsSource);
            // The question contains the name that the player typed.
            dialog.descriptionText.Verbatim();
        }
        else
            Conclude(company.RegisterCompanyWithGems(name, _selectedLogoIndex));
    }

    private void OfferGems(int price)
    {
        var wallet = PlayerWallet.Instance;
        if (wallet is not null)
            MonetizationAnalytics.TrackShortfall("gems", AnalyticsSource, price, wallet.Gems);
        if (GemShopPanelUI.Instance is not { } shop)
        {
            messagePanel.Show(Loc.Get("company_shop_unavailable"), MessageSeconds);
            return;
        }
        // Asks for what is missing: a price of 50 with 20 in the wallet asks for 30, and without a
        // wallet for all 50.
        shop.OpenForGems(price - (wallet?.Gems ?? 0), AnalyticsSource);
    }

    private void RegisterPaid(string name, int gems)
    {
        // The name was fixed when the dialog opened, but the logo is the one selected at the time
        // of confirming.
        var isDone = CompanyManager.Instance?.RegisterCompanyPaid(name, _selectedLogoIndex) ?? false;
        // The gems are gone by now, so a refused registration returns them.
        if (!isDone)
            PlayerWallet.Instance?.AddGems(gems);
        Conclude(isDone);
    }

    /// <summary>None, and the player is asked for one, when the field is empty.</summary>
    private string? CheckedName()
    {
        // No limit on length here; the field's MaxLength does that. Text of which cleaning leaves
        // nothing counts as empty.
        if (DisplayNameSanitizer.Clean(companyNameInput.Text, int.MaxValue) is { Length: > 0 } name)
            return name;
        messagePanel.Show(Loc.GetOr("company_name_required", "Введите название компании!"), MessageSeconds);
        companyNameInput.Focus();
        return null;
    }

    private void Conclude(bool isDone)
    {
        if (isDone)
            Run(Succeed());
        else if (_editMode)
            messagePanel.Show(Loc.GetOr("company_rename_error", "Не удалось сменить данные компании"), MessageSeconds);
        else
            messagePanel.Show(Loc.Get("company_registration_error"), MessageSeconds);
    }

    private IEnumerator<Wait> Succeed()
    {
        // Comes first, since much hangs on it: MoneyChanged stops redrawing the payment,
        // CloseAsked no longer closes, and Close picks the callback for success.
        _completed = true;
        canvasGroup.IsInteractable = false;
        // Paying may have changed this text: 6000 less a fee of 5000 leaves 1000, and MoneyChanged
        // then wrote that the money is short.
        signButtonText.Text = _editMode ? Loc.GetOr("company_save_changes", "Сохранить") : Loc.Get("company_sign");
        if (CompanyManager.Instance is { } company)
            registrationNumberText.Text = Loc.GetOr("company_reg_number_exact", "REGISTRATION NO. {0}", company.Data.registrationNumber);
        stamp.Node.IsActive = true;
        stamp.ScaleTo(1, 0.16f, from: 2.2f);
        PlaySound("company_stamp");
        messagePanel.Show(
            _editMode ? Loc.GetOr("company_updated_success", "Данные компании обновлены!") : Loc.Get("company_registered_success"),
            1.5f
        );
        yield return Wait.RealSeconds(1);
        PlaySound("company_success", 0.5f);
        yield return Wait.RealSeconds(1);
        // Has to be the last step, as Close stops the form's routines.
        Close();
    }
}

/*
 * Keeps the company's record, and takes the fees for registering and rebranding it.
 * RegisterCompany and RegisterCompanyWithGems collect the fee and hand over to
 * RegisterCompanyPaid, which fills in the record; TryRebrandCompany changes an existing one. Both
 * ways end in PublishBranding, which raises OnCompanyBrandingChanged and writes the preferences,
 * while LoadFromSave raises the signal without writing. Net worth is worked out on demand from the
 * assets and the wallet.
 */
using System.Globalization;

namespace Quarnby;

/// <summary>The player's company: registered once, renamed at will, and worth its assets and the cash.</summary>
public sealed class CompanyManager : Manager<CompanyManager>
{
    private const string PrefsKey = "CompanyData";

    public int registrationCostGems = 50;

    /// <summary>The save holds an index: new ones go to the end.</summary>
    public CompanyLogo[] availableLogos = [];

    public Signal<CompanyData> OnCompanyRegistered { get; } = new();
    public Signal<CompanyData> OnCompanyRebranded { get; } = new();

    /// <summary>After a registration, a rebrand and a load.</summary>
    public Signal<CompanyData> OnCompanyBrandingChanged { get; } = new();
    public Signal<long> OnNetWorthChanged { get; } = new();

    /// <summary>
    /// ResetCompanyData puts a new object here, so read it through the manager rather than keeping
    /// a reference.
    /// </summary>
    public CompanyData Data { get; private set; } = new();
    public bool IsRegistered => Data.isRegistered;
    public CompanyLogo[] AvailableLogos => availableLogos;
    /// <summary>
    /// Clamped on reading too, in case the list is shorter than when the index was stored: 7 with
    /// four logos gives the last, 3.
    /// </summary>
    public CompanyLogo? CurrentLogo => availableLogos.Length == 0 ? null : availableLogos[ClampLogo(Data.logoIndex)];

    /// <summary>
    /// Worked out at each reading, so a changed bonus counts at once: 5000 at a multiplier of 0.5
    /// is 2500.
    /// </summary>
    public int RegistrationCost =>
        (int)
            MathF.Round(
                GameBalanceConfig.Instance.companyRegistrationCost
                    * CharacterBonusManager.GetMult(CharacterBonusType.CompanyRegistrationCost)
            );

    public int RegistrationCostGems => registrationCostGems;
    public int RenameCost => GameBalanceConfig.Instance.companyRenameCost;
    public long NetWorth => Data.CalculateNetWorth(PlayerWallet.Instance?.Money ?? 0);

    protected override void Started() => Listen(PlayerWallet.Instance?.OnMoneyChanged, MoneyChanged);

    /// <summary>
    /// Without a wallet the comparison with null is false, so nothing can be bought.
    /// </summary>
    public bool CanRegister() => !IsRegistered && PlayerWallet.Instance?.Money >= RegistrationCost;

    public bool CanRegisterWithGems() => !IsRegistered && PlayerWallet.Instance?.HasGems(registrationCostGems) == true;

    /// <summary>
    /// A free rename needs no wallet.
    /// </summary>
    public bool CanRebrand() => IsRegistered && (RenameCost < 1 || PlayerWallet.Instance?.Money >= RenameCost);

    public bool RegisterCompany(string? name, int logoIndex)
    {
        // Checked before the money is touched, so a registered company isn't charged again.
        if (!CanRegister())
            return Refuse("Невозможно зарегистрировать компанию: недостаточно денег или уже зарегистрирована");
        if (PlayerWallet.Instance?.TrySpendMoney(RegistrationCost) != true)
            return Refuse("Не удалось списать деньги за регистрацию");
        return RegisterCompanyPaid(name, logoIndex);
    }

    public bool RegisterCompanyWithGems(string? name, int logoIndex)
    {
        // For a registered company the spending is skipped, and RegisterCompanyPaid then refuses
        // with the proper reason.
        if (!IsRegistered && PlayerWallet.Instance?.TrySpendGems(registrationCostGems) != true)
            return Refuse("Не удалось списать слитки за регистрацию");
        return RegisterCompanyPaid(name, logoIndex);
    }

    /// <summary>Charges nothing: the caller has taken the fee.</summary>
    public bool RegisterCompanyPaid(string? name, int logoIndex)
    {
        // After this refusal the fee is still with the caller, who has to give it back.
        if (IsRegistered)
            return Refuse("Компания уже зарегистрирована");
        Data.companyName = NameOr(name, CompanyData.DefaultName);
        Data.logoIndex = ClampLogo(logoIndex);
        Data.isRegistered = true;
        Data.registrationDate = Time.UtcNow.ToLocalTime().ToString("dd.MM.yyyy", CultureInfo.InvariantCulture);
        // A number that the form has already shown is kept.
        if (Data.registrationNumber.Length == 0)
            Data.GenerateRegistrationNumber();
        // The record is complete before the first listener hears of it.
        OnCompanyRegistered.Raise(Data);
        PublishBranding();
        return true;
    }

    public bool TryRebrandCompany(string? name, int logoIndex)
    {
        if (!IsRegistered)
            return Refuse("Ребрендинг невозможен: компания не зарегистрирована");
        var wanted = (NameOr(name, Data.companyName), ClampLogo(logoIndex));
        // Signing unchanged data succeeds without a fee, a signal or a save. The name is trimmed
        // before the comparison, so spaces around it don't count as a change.
        if (wanted == (Data.companyName, Data.logoIndex))
            return true;
        // The record changes after the payment, so a refusal leaves the old name and logo in
        // place.
        if (RenameCost > 0 && PlayerWallet.Instance?.TrySpendMoney(RenameCost) != true)
            return Refuse("Ребрендинг: не удалось списать пошлину");
        (Data.companyName, Data.logoIndex) = wanted;
        OnCompanyRebranded.Raise(Data);
        PublishBranding();
        SaveManager.Instance?.QuickSave();
        return true;
    }

    public void UpdateAssetValue(long newValue)
    {
        // Passes on the difference, so the signal is raised in one place: from 500 to 800 adds
        // 300, and an equal value tells nobody.
        if (newValue != Data.totalAssetValue)
            AddAssetValue(newValue - Data.totalAssetValue);
    }

    public void AddAssetValue(long value)
    {
        Data.totalAssetValue += value;
        OnNetWorthChanged.Raise(NetWorth);
    }

    public void AddRig() => Data.ownedRigsCount++;

    public void AddVehicle() => Data.ownedVehiclesCount++;

    /// <summary>For the console; nobody is told.</summary>
    public void ResetCompanyData()
    {
        Prefs.Delete(PrefsKey);
        Data = new();
    }

    private static string NameOr(string? name, string fallback) => string.IsNullOrWhiteSpace(name) ? fallback : name.Trim();

    private static bool Refuse(string why)
    {
        Log.Warning($"[CompanyManager] {why}");
        return false;
    }

    /// <summary>
    /// With no logos the upper bound would be -1, and Math.Clamp throws when the maximum is below
    /// the minimum; Math.Max makes it 0.
    /// </summary>
    private int ClampLogo(int index) => Math.Clamp(index, 0, Math.Max(0, availableLogos.Length - 1));

    /// <summary>
    /// The amount isn't used, as NetWorth asks the wallet itself.
    /// </summary>
    private void MoneyChanged(int money) => OnNetWorthChanged.Raise(NetWorth);

    private void PublishBranding()
    {
        // Listeners come first, so whatever they change in the record is written as well.
        OnCompanyBrandingChanged.Raise(Data);
        Prefs.Keep(PrefsKey, RecordJson.Write(Data));
    }

    /// <summary>For a company that is registered.</summary>
    public void LoadFromSave(string? name, int logoIndex)
    {
        // Name and logo are set here; the remaining fields keep their values, except for an empty
        // number, which is drawn below.
        Data.companyName = string.IsNullOrEmpty(name) ? CompanyData.DefaultName : name;
        Data.logoIndex = ClampLogo(logoIndex);
        Data.isRegistered = true;
        if (Data.registrationNumber.Length == 0)
            Data.GenerateRegistrationNumber();
        // OnCompanyRegistered stays silent, so a load isn't taken for a new registration.
        OnCompanyBrandingChanged.Raise(Data);
    }
}

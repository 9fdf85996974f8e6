/*
 * Runs the registration point in two stages: first it offers to register the company, then, once
 * that is done, to edit its name or logo. Activate opens the first stage and EnterRenameMode the
 * second, whether a registration, a load or a click leads there. Frame works out from these states
 * whether the offer is in view, and a click goes on to TakeForm, which hands out the form unless
 * it is out already. _registrationOffered is true while the form is out, so a callback given to
 * the form has to end by clearing it.
 */
namespace Quarnby;

/// <summary>The notary's counter: once activated it offers the registration, and after that a new name or logo.</summary>
public sealed class CompanyRegistrationTrigger : Component
{
    /// <summary>None: the scene's.</summary>
    public CompanyRegistrationPanelUI? registrationPanel;
    public Node? documentsFolderObject,
        highlightMarker;
    public ParticleEmitter? appearParticles;
    public bool activateOnStart;

    /// <summary>Off: the form opens by itself for a player who stands here when it becomes available.</summary>
    public bool requireTriggerEnter = true;
    public string playerTag = "Player";

    /// <summary>None: the one on this node.</summary>
    public Collider? triggerCollider;

    private InteractionOffer? _offer;
    private Collider? _zoneCollider;
    private bool _isActivated,
        _registrationOffered,
        _playerInZone,
        _renameMode,
        _offerRenameMode;

    public static Signal OnRegistrationBecameAvailable { get; } = new();
    public static Signal<CompanyData> OnRegistrationCompleted { get; } = new();

    private static bool IsRegistered => CompanyManager.Instance is { IsRegistered: true };
    private CompanyRegistrationPanelUI? Form => registrationPanel.Live ?? CompanyRegistrationPanelUI.Instance;

    protected override void Created()
    {
        _zoneCollider = triggerCollider ?? Get<Collider>();
        // A collider on another node has its events there, so a forwarder on that node passes them
        // to the Handle methods.
        if (_zoneCollider is { } zone && zone.Node != Node)
            zone.Node.GetOrAdd<TriggerForwarder>().SetTarget(this);
    }

    protected override void Activated() =>
        WhileActive.Offer(_offer ??= new(this, InteractionSlot.Building, InteractionIcon.OpenOffice, OnOfferClicked));

    protected override void Started()
    {
        documentsFolderObject.Live?.IsActive = false;
        highlightMarker.Live?.IsActive = false;
        // Unlike a registration, a load raises only this.
        Listen(CompanyManager.Instance?.OnCompanyBrandingChanged, BrandingChanged);
        // A company that exists already goes straight to the second stage, without the sound or
        // the availability signal.
        if (IsRegistered)
            EnterRenameMode();
        else if (activateOnStart)
            Activate();
    }

    protected override void Frame()
    {
        var hasBusiness = _renameMode || (_isActivated && !IsRegistered);
        var isVisible =
            hasBusiness && !_registrationOffered && Form is not null && InteractionOffers.IsLocalPedestrianInside(_zoneCollider);
        // The text is set when the offer appears or the mode changes, not in each frame. The
        // remembered mode catches a switch made while the offer is in view.
        if (isVisible && (!_offer!.Visible || _offerRenameMode != _renameMode))
        {
            _offerRenameMode = _renameMode;
            _offer.Text = _renameMode
                ? Loc.GetOr("interact_company", "Компания")
                : Loc.GetOr("interact_company_register", "Оформить компанию");
        }
        _offer!.Visible = isVisible;
    }

    protected override void TriggerEntered(Collider other) => HandleTriggerEnter(other);

    protected override void TriggerLeft(Collider other) => HandleTriggerExit(other);

    public void Activate()
    {
        // A second call, or one for a registered company, ends here, so neither sound nor signal
        // is repeated.
        if (_isActivated || IsRegistered)
            return;
        _isActivated = true;
        documentsFolderObject.Live?.IsActive = true;
        if (documentsFolderObject.Live is not null)
            appearParticles.Live?.Play();
        highlightMarker.Live?.IsActive = true;
        // What is there from the start is no news.
        if (!activateOnStart)
            GameSfx.Play2D("company_notify");
        OnRegistrationBecameAvailable.Raise();
        // This looks at a player who is inside already; one who comes in later gets the offer and
        // has to click it.
        if (_playerInZone && !requireTriggerEnter)
            OfferRegistration();
    }

    public void ForceOpenRegistration()
    {
        Activate();
        // Activate may have opened the form by itself; TakeForm then returns none, and it is not
        // opened twice.
        OfferRegistration();
    }

    public void EnterRenameMode()
    {
        (_renameMode, _registrationOffered) = (true, false);
        documentsFolderObject.Live?.IsActive = true;
        highlightMarker.Live?.IsActive = false;
    }

    public void OnOfferClicked()
    {
        if (!_renameMode && IsRegistered)
            EnterRenameMode();
        if (_renameMode)
            OfferRename();
        else if (_isActivated)
            OfferRegistration();
    }

    public void OfferRegistration()
    {
        if (IsRegistered || TakeForm() is not { } form)
            return;
        // Out of the way while the form is up; Cancelled brings it back.
        highlightMarker.Live?.IsActive = false;
        form.Open(Registered, Cancelled);
    }

    public void OfferRename()
    {
        if (IsRegistered)
            TakeForm()?.OpenEditMode(FormClosed, FormClosed);
    }

    public void HandleTriggerEnter(Collider other)
    {
        if (other.Node.Tag == playerTag)
        {
            _playerInZone = true;
            if (!_renameMode && IsRegistered)
                EnterRenameMode();
        }
        else if ((_isActivated || _renameMode) && ZoneAccessHint.IsLocalPlayerDrivenVehicle(other))
            ZoneAccessHint.Show("zone_hint_docs_on_foot", "Оформление документов — пешком. Выйдите из машины");
    }

    public void HandleTriggerExit(Collider other)
    {
        if (other.Node.Tag == playerTag)
            _playerInZone = false;
    }

    /// <summary>None while it is open already.</summary>
    private CompanyRegistrationPanelUI? TakeForm()
    {
        if (_registrationOffered)
            return null;
        if (Form is null)
            Log.Error("[CompanyRegistrationTrigger] Не назначена панель регистрации!");
        // Set before the caller opens the form, so that a callback can clear it. Without a form it
        // stays false, and the next click tries again.
        _registrationOffered = Form is not null;
        return Form;
    }

    private void BrandingChanged(CompanyData data)
    {
        // In rename mode already, another call would clear _registrationOffered while the form may
        // be open for editing.
        if (!_renameMode)
            EnterRenameMode();
    }

    private void Registered()
    {
        // Listeners are told before the save is asked for. EnterRenameMode comes last and also
        // marks the form as closed.
        if (CompanyManager.Instance is { } company)
            OnRegistrationCompleted.Raise(company.Data);
        SaveManager.Instance?.QuickSave();
        EnterRenameMode();
    }

    private void Cancelled()
    {
        FormClosed();
        highlightMarker.Live?.IsActive = _isActivated && !_renameMode;
    }

    private void FormClosed() => _registrationOffered = false;
}

/*
 * Shows the pet button and keeps it in step with PetManager. Refresh does all the work: it runs on
 * activation, on each OnPetStateChanged and once per PollPeriod, and derives visibility, offer
 * keys, pulse and portrait from the manager's state. Clicks go back to the manager or to the
 * panel.
 */
namespace Quarnby;

/// <summary>Opens the pet's panel; after a trial it pulses, and opens the offer instead.</summary>
public sealed class PetHudButton : Widget
{
    private const float PollPeriod = 1,
        PulseScale = 1.12f,
        PulseHalfPeriod = 0.6f;

    public Node visualRoot = null!;
    public Button button = null!;
    public Image iconImage = null!;

    /// <summary>There while an offer runs, with the keys that answer it.</summary>
    public Node offerRoot = null!;
    public Button acceptButton = null!;
    public Button dismissButton = null!;

    /// <summary>
    /// Counts prepared buttons that aren't destroyed yet, active or not. PetManager raises no offer
    /// while it is zero.
    /// </summary>
    private static int s_alive;

    private double _nextPoll;
    private Tween? _pulse;

    public static bool IsPresent => s_alive > 0;

    [AtStart(StartStage.Earliest)]
    private static void ResetStatics() => s_alive = 0;

    protected override void Prepare()
    {
        s_alive++;
        Listen(button.Clicked, OnClicked);
        Listen(acceptButton.Clicked, OnClicked);
        Listen(dismissButton.Clicked, static () => PetManager.Instance?.DismissTrialOffer());
    }

    protected override void Activated()
    {
        WhileActive.Listen(PetManager.OnPetStateChanged, Refresh);
        // The signal is heard only while active, so changes missed until now are caught up here.
        Refresh();
    }

    protected override void Destroyed()
    {
        base.Destroyed();
        s_alive = Math.Max(0, s_alive - 1);
    }

    protected override void Frame()
    {
        if (Time.RealNow >= _nextPoll)
            Refresh();
    }

    protected override void Deactivated() => SetPulsing(false);

    public void Refresh()
    {
        _nextPoll = Time.RealNow + PollPeriod;
        var pets = PetManager.Instance;
        var offered = pets?.TrialOfferPet;
        visualRoot.IsActive = offered is not null || pets is { HasActivePet: true } or { IsPetHiddenByUser: true };
        offerRoot.IsActive = offered is not null;
        SetPulsing(offered is not null && visualRoot.IsActiveInTree);
        // Visible without an offer implies that pets isn't null, since a missing manager hides the
        // button.
        if (visualRoot.IsActive)
            iconImage.ShowOrHide((offered ?? pets!.EligiblePetData)?.Portrait);
    }

    private void SetPulsing(bool isOn)
    {
        // Refresh asks again every second; without this return a running pulse would start over
        // each time.
        if (isOn == _pulse is { IsDone: false })
            return;
        _pulse?.Stop();
        // A pulse can be stopped halfway, so the scale is put back to 1.
        button.Node.Rect.Zoom(1);
        _pulse = isOn ? button.Node.Rect.ScaleTo(PulseScale, PulseHalfPeriod, from: 1).With(Ease.InOutSine).Forever() : null;
    }

    private static void OnClicked()
    {
        if (PetManager.Instance is { HasTrialOffer: true } pets)
            pets.OpenTrialOffer();
        else
            PetPanelUI.Instance?.Toggle();
        GameSfx.Play2D("ui_click", 0.8f);
    }
}

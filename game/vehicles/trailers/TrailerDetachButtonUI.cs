/*
 * Asks four times a second whether the driven car has a connected trailer, and switches the
 * button's node to match. A click goes straight to the coupling, and GameTrailer notices the
 * parting in its own Frame.
 */
namespace Quarnby;

/// <summary>Shows its button while the driven vehicle tows a trailer.</summary>
public sealed class TrailerDetachButtonUI : Component
{
    private const float PollPeriod = 0.25f;

    public Button? detachButton;

    private double _nextPoll;

    private static Veltra_TrailerController? Towed => CarEnterExit.CurrentDrivenCar?.carController.Live?.ConnectedTrailer;

    protected override void Created()
    {
        detachButton ??= Node.GetInChildren<Button>(evenInactive: true);
        if (detachButton is null)
            Log.Warning("[TrailerDetachButtonUI] Кнопка не назначена и не найдена в детях.", this);
        Listen(detachButton?.Clicked, Detach);
        Show(false);
    }

    protected override void Frame()
    {
        if (Time.RealNow < _nextPoll)
            return;
        _nextPoll = Time.RealNow + PollPeriod;
        Show(Towed is not null);
    }

    protected override void Deactivated() => Show(false);

    private void Detach()
    {
        // Asked anew, since the trailer may have gone since the last poll. The button then hides
        // without waiting for the next.
        Towed?.DetachTrailer();
        Show(false);
    }

    private void Show(bool isShown) => detachButton.Live?.Node.IsActive = isShown;
}

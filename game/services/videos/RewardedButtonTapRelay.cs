namespace Quarnby;

/// <summary>Hears the taps that a disabled video button ignores.</summary>
public sealed class RewardedButtonTapRelay : Component, IHearsTap
{
    private RewardedButtonUI? _owner;

    public void Init(RewardedButtonUI owner) => _owner = owner;

    void IHearsTap.Tapped(PointerEvent pointer)
    {
        if (pointer.Button == 0)
            _owner.Live?.NoteTap();
    }
}

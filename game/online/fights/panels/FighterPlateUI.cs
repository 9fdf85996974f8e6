/*
 * Shows one fighter's condition on the plate. Begin resets it for a new fight, Show takes the
 * current numbers, and Flinch shakes it after a hit. Stamina jumps to its value, while health
 * glides there with the trail behind it.
 */
using static Quarnby.FistFighter;

namespace Quarnby;

/// <summary>One fighter's name, health and stamina at the top of the fight's HUD.</summary>
public sealed class FighterPlateUI : Widget
{
    public static readonly Color HpColor = new(0.86f, 0.24f, 0.24f, 1),
        StaminaColor = new(0.98f, 0.78f, 0.22f, 1);

    private const float HpSeconds = 0.25f,
        TrailSeconds = 0.5f;

    public Label nick = null!;
    public Image hpFill = null!;
    public Image staminaFill = null!;
    public Image? face;

    /// <summary>Behind the health: what was just lost stays there for a moment.</summary>
    public Image? hpTrail;

    /// <summary>
    /// The share that the bar is heading for. Show starts new tweens only when it changes, so
    /// repeated calls with the same health don't restart them.
    /// </summary>
    private Shown<float> _hpTarget;

    public void Begin(string name, RoomPlayer? player)
    {
        nick.Text = name;
        face?.ShowFaceOf(player);
        (hpFill.FillAmount, _hpTarget) = (1, default);
        hpTrail?.FillAmount = 1;
    }

    public void Show(float hp, float stamina)
    {
        var config = FistFightConfig.Get();
        staminaFill.FillAmount = Maths.Clamp01(stamina / MathF.Max(config.maxStamina, 1));
        var share = Maths.Clamp01(hp / MathF.Max(config.maxHp, 1));
        if (!_hpTarget.Changes(share))
            return;
        hpFill.FillTo(share, HpSeconds).With(Ease.OutQuad);
        // Waits 0.5 s and then shrinks for 0.5 s, long after the health bar has arrived at 0.25 s.
        hpTrail?.FillTo(share, TrailSeconds).After(TrailSeconds);
    }

    public void Flinch(HitOutcome outcome)
    {
        if (outcome is not (HitOutcome.None or HitOutcome.Dodged))
            Node.Rect.Punch(outcome == HitOutcome.Blocked ? 0.04f : 0.1f, 0.25f, swings: 8, elasticity: 1);
    }
}

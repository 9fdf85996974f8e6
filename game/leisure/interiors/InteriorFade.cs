namespace Quarnby;

/// <summary>The black over everything while the player goes through a door. It runs in real time.</summary>
internal sealed class InteriorFade
{
    private const float ShortestSeconds = 0.01f,
        Invisible = 0.001f;

    private AlphaGroup? _overlay;

    /// <summary>Ends at once where there is no screen to cover.</summary>
    public IEnumerator<Wait> To(float alpha, float seconds)
    {
        if ((_overlay = _overlay.Live ?? MakeOverlay()) is not { } overlay)
            yield break;
        overlay.Node.IsActive = true;
        overlay.Node.SiblingIndex = int.MaxValue;
        var (start, duration) = (overlay.Alpha, MathF.Max(seconds, ShortestSeconds));
        for (var passed = 0f; passed < duration; )
        {
            passed += Time.RealDelta;
            overlay.Alpha = Maths.Lerp(start, alpha, Maths.Clamp01(passed / duration));
            yield return Wait.Frame;
        }
        overlay.Node.IsActive = alpha > Invisible;
    }

    private static AlphaGroup? MakeOverlay()
    {
        if (PartyUiBuild.ResolveFrontCanvas() is not { } canvas)
            return null;
        var black = PartyUiBuild.CreateImage("ApartmentFade", canvas.Node, Color.Black, raycast: true);
        PartyUiBuild.Stretch(black.Rect);
        return black.Add<AlphaGroup>(static group => group.Alpha = 0);
    }
}

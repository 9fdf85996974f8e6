namespace Quarnby;

/// <summary>Hands the player's choice of density to the traffic as soon as that is ready.</summary>
public sealed class TrafficDensityApplier : Component
{
    private const float InitTimeoutSeconds = 10;

    protected override void Started() => Run(ApplyWhenReady());

    private static IEnumerator<Wait> ApplyWhenReady()
    {
        var deadline = Time.RealNow + InitTimeoutSeconds;
        while (CityTraffic.Instance is not { IsInitialized: true })
        {
            if (Time.RealNow >= deadline)
                yield break;
            yield return Wait.Frame;
        }
        TrafficPrefs.Apply();
    }
}

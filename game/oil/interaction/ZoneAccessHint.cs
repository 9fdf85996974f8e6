namespace Quarnby;

/// <summary>For zones that let the player in only on foot or only in a vehicle, and say so.</summary>
public static class ZoneAccessHint
{
    private const float HintCooldownSeconds = 8;

    private static readonly Dictionary<string, double> ShownAt = new(8, StringComparer.Ordinal);

    [AtStart(StartStage.Earliest)]
    private static void Reset() => ShownAt.Clear();

    public static bool IsOnFootPlayer(Collider? collider) =>
        collider.Live is { } other
        && (other.Node.Tag == "Player" || other.Body.Live?.Node.Tag == "Player" || other.Node.GetInParents<Walker>() is not null);

    public static bool IsLocalPlayerDrivenVehicle(Collider? collider) =>
        collider.Live is { } other
        && CarEnterExit.CurrentDrivenCar is { } driven
        && (other.Body.Live?.Node == driven.Node || other.Node.GetInParents<CarEnterExit>() == driven);

    public static bool IsLocalPlayersTanker(Collider? collider) =>
        IsLocalPlayerDrivenVehicle(collider) && CarEnterExit.CurrentDrivenCar!.Node.GetInChildren<VehicleOilTank>() is not null;

    /// <summary>A toast; the same one again only after a while.</summary>
    public static void Show(string locKey, string fallbackRu)
    {
        if (string.IsNullOrEmpty(locKey) || (ShownAt.TryGetValue(locKey, out var last) && Time.RealNow - last < HintCooldownSeconds))
            return;
        ShownAt[locKey] = Time.RealNow;
        HudHintToastUI.Instance?.ShowNext(Loc.GetOr(locKey, fallbackRu));
    }
}

namespace Quarnby;

// What the card proposes while the tracked mission can wait. Whoever has set out for it isn't called back on his way.
public sealed partial class MissionManager
{
    /// <summary>Metres from where it was proposed.</summary>
    private const float SetOut = 100;

    private const double SecondsToArrive = 300;

    private Errand _errand;

    private readonly record struct Errand(MissionRuntime? Mission, (int, long) Progress, Vector3 From, double Ends);

    private static Vector3 Here => MapManager.Instance?.PlayerWorldPosition ?? default;

    /// <summary>Until it is brought on, which takes him there.</summary>
    private bool IsOnErrand =>
        _errand.Mission is { } mission
        && Time.Now < _errand.Ends
        && !TrackedGoesFirst
        && Maths.FlatDistance(Here, _errand.From) > SetOut
        && ProgressOf(mission) == _errand.Progress
        && IsWorthDoing(mission);

    private void KeepErrand(MissionRuntime? mission)
    {
        var progress = ProgressOf(mission);
        var isSame = _errand.Mission == mission && _errand.Progress == progress;
        _errand = new(mission, progress, isSame ? _errand.From : Here, Time.Now + SecondsToArrive);
    }

    private static (int, long) ProgressOf(MissionRuntime? mission) =>
        MissionSteps.TryGetCurrent(mission, out var now) ? (now.index, now.current) : default;
}

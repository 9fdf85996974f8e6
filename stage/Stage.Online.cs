namespace Quarnby.Staging;

public sealed partial class Stage
{
    private Meeting? _meeting;
    private Venue? _venue;

    /// <summary>The server of an online stage, and the way to further players. It outlasts restarts and kills.</summary>
    public Meeting Meeting => _meeting ?? throw new StageException("Only the first stage of a test has a meeting, and only when online.");

    /// <summary>A new game at another stage's meeting.</summary>
    internal static Stage Attend(Venue venue, int seed, string? scene) =>
        Begin(new(seed, draw: false, scene ?? StageDoor.SceneName) { _venue = venue }, emptiesRoads: true);

    private void OpenMeeting(bool elsewhere)
    {
        _meeting = new(elsewhere);
        _venue = _meeting.Venue;
    }
}

namespace Quarnby;

// The clocks of the abilities that go on while the game is closed: the blast's cooldown and the hired crews.
public sealed partial class TalentManager
{
    internal const float AbilitySaveDelaySeconds = 10;
    private const float LeastCrewIntervalSeconds = 30;

    private long _lastBlastUnix;
    private long _mineCrewLastUnix;
    private long _woodCrewLastUnix;
    private int _mineCrewBatch;
    private int _woodCrewBatch;

    public long BlastCooldownRemainingSeconds => _lastBlastUnix < 1 ? 0 : SecondsLeft(_lastBlastUnix, Balance.talentBlastCooldownSec);

    public void MarkBlastUsed()
    {
        _lastBlastUnix = GameClock.UtcNowUnix;
        SaveManager.Instance?.RequestDeferredSave(AbilitySaveDelaySeconds);
    }

    public void StoreCrew(bool isMine, long last, int batch)
    {
        if (isMine)
            (_mineCrewLastUnix, _mineCrewBatch) = (last, batch);
        else
            (_woodCrewLastUnix, _woodCrewBatch) = (last, batch);
    }
}

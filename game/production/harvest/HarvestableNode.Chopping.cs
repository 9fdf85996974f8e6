namespace Quarnby;

// The work itself: it goes on by itself until it is done or the player walks away.
public sealed partial class HarvestableNode
{
    private const float CancelDistance = 4.5f;
    private const float MoveCancelDistance = 0.5f;
    private const float StepUpSpeed = 4;

    private static HarvestableNode? s_worked;

    public string chopAnimatorTrigger = "Chop";
    public string chopAnimatorBool = "IsChopping";

    /// <summary>Metres from its middle at which the tool meets it. Who begins farther away steps up.</summary>
    public float reach = CancelDistance;

    /// <summary>The one that the player works on now.</summary>
    public static HarvestableNode? Worked => s_worked.Live;
    public static HarvestZoneController? ActiveChoppingZone => Worked?.Zone;

    /// <summary>In seconds of plain chopping. It is kept when the player walks away.</summary>
    private float _chopElapsed;
    private Routine? _chop;
    private Vector3 _chopperStartPos;
    private Animator? _chopperAnimator;
    private PlayerChopTool? _chopTool;
    private SoundSource? _chopLoopAudio;
    private double _nextHitTime;

    [AtStart(StartStage.Earliest)]
    private static void Reset() => s_worked = null;

    public void CancelChop()
    {
        if (_state != NodeState.Chopping)
            return;
        (_state, s_worked) = (NodeState.Ready, null);
        _chop?.Stop();
        _chopperAnimator.Live?.SetBool(chopAnimatorBool, false);
        _chopLoopAudio.Live?.Stop();
        _chopTool.Live?.HideTool();
        progressRoot.Live?.IsActive = false;
    }

    /// <summary>After the zone's sound has been tuned.</summary>
    public void ApplyChopSoundSettings()
    {
        _chopLoopAudio.Live?.Stop();
        if (_state == NodeState.Chopping)
            StartChopSound();
    }

    private void StartChop(Node chopper)
    {
        (_state, s_worked, _chopperStartPos) = (NodeState.Chopping, this, chopper.Position);
        var speed = Zone is { } zone
            ? TalentManager.HarvestSpeedMult(zone.packResourceType) * zone.StreakSpeedMult * ToolManager.SpeedMultStatic(zone.toolKind)
            : 1;
        if (Zone is not null && Chance.Of(TalentManager.OneHitChance(Zone.packResourceType)))
            _chopElapsed = HarvestZoneController.ChopSeconds;
        ShowProgress();
        TriggerChopAnimation(chopper);
        _chopTool = chopper.GetInChildren<PlayerChopTool>();
        _chopTool?.ShowTool(Zone?.toolKind ?? HarvestToolKind.Axe);
        StartChopSound();
        Zone?.Announce(this, HarvestMoment.Begun);
        _chop = Run(Chop(chopper, speed));
    }

    private IEnumerator<Wait> Chop(Node chopper, float speed)
    {
        do
        {
            yield return Wait.Frames(1);
            if (HasLeft(chopper))
            {
                CancelChop();
                yield break;
            }
            StepUp(chopper);
            _chopElapsed += Time.Delta * CharacterBonusManager.GetMult(CharacterBonusType.HarvestSpeed) * speed;
            PlayTimedHit();
            ShowProgress();
        } while (_chopElapsed < HarvestZoneController.ChopSeconds);
        CompleteChop(byBlast: false);
    }

    private bool HasLeft(Node chopper) =>
        chopper.Live is null
        || Vector3.Distance(chopper.Position, _chopperStartPos) > MoveCancelDistance
        || Vector3.Distance(chopper.Position, Node.Position) > CancelDistance;

    /// <summary>This is no walking away: the place where the work began moves along.</summary>
    private void StepUp(Node chopper)
    {
        var way = (Node.Position - chopper.Position) with { Y = 0 };
        chopper.Rotation = Maths.Yaw(Maths.HeadingOf(way));
        var gap = way.Length() - reach;
        if (gap <= 0.01f)
            return;
        var step = Vector3.Normalize(way) * MathF.Min(gap, StepUpSpeed * Time.Delta);
        chopper.Position += step;
        _chopperStartPos += step;
    }

    private void ShowProgress()
    {
        progressRoot.Live?.IsActive = true;
        progressFill.Live?.FillAmount = Maths.Clamp01(_chopElapsed / HarvestZoneController.ChopSeconds);
    }

    private void TriggerChopAnimation(Node chopper)
    {
        _chopperAnimator = chopper.GetInChildren<Animator>();
        _chopperAnimator?.SetTrigger(chopAnimatorTrigger);
        _chopperAnimator?.SetBool(chopAnimatorBool, true);
    }

    private void StartChopSound()
    {
        _nextHitTime = Time.Now;
        if (Zone is not { chopSoundMode: ChopSoundMode.Loop } zone)
            return;
        if ((_chopLoopAudio ??= GameSfx.CreateLoop3D(zone.LoopSfxId, Node, 1, 4, 30, playNow: false)) is not { } loop)
            return;
        (loop.Pitch, loop.Volume) = (zone.chopLoopPitch, zone.chopLoopVolume * GameSfx.SfxVolume);
        loop.Play();
    }

    private void PlayTimedHit()
    {
        if (Zone is not { chopSoundMode: ChopSoundMode.TimedHits } zone || Time.Now < _nextHitTime)
            return;
        _nextHitTime = Time.Now + MathF.Max(0.2f, zone.chopHitInterval);
        zone.PlayChopHit(Node.Position);
    }
}

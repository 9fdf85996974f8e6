/*
 * Shows one party member: portrait, name, distance, cargo, voice and an arrow that points to them.
 * Show is meant to be called repeatedly; it compares the member and the info with what was last
 * written and rewrites the texts only on a change. Distance is first reduced to a bucket, so that
 * small movements don't count as a change. The arrow, the microphone and the kick button are set
 * at each call. ResetState forgets both comparisons.
 */
namespace Quarnby;

/// <summary>A member of the party, in the HUD's column and in the panel.</summary>
public sealed class PartyMemberRowUI : Widget
{
    /// <summary>
    /// From 995 m on, rounding to 100 m gives 1000 m or more, so the two scales meet without a gap:
    /// the last near bucket is 199, which also reads as 995 m.
    /// </summary>
    private const float KilometresFrom = 995;

    /// <summary>Buckets below it count steps of 5 m; from it on, of 100 m.</summary>
    private const int FarBuckets = 1000;

    public Image frame = null!;
    public Image portrait = null!;
    public Label nameText = null!;
    public Label infoText = null!;
    public Image arrow = null!;
    public Image micIcon = null!;

    /// <summary>Only in the panel.</summary>
    public Button? kickButton;

    public Color memberFrameColor = PartyManager.PartyColor;
    public Color leaderFrameColor = PartyUiBuild.Gold;
    public Color micSpeakingColor = PartyUiBuild.Speaking;
    public Color micIdleColor = PartyUiBuild.MicIdle;

    /// <summary>
    /// What the texts were last written from; default makes the next Show write them again.
    /// </summary>
    private Shown<(PartyManager.Member, object?)> _member;
    private Shown<(int?, int, int)> _info;

    public int ActorNumber { get; private set; }

    /// <summary>
    /// ActorNumber is read at the click, so a row that has been given to another member kicks the
    /// one it shows now.
    /// </summary>
    protected override void Prepare() => Listen(kickButton?.Clicked, () => PartyManager.Instance?.Kick(ActorNumber));

    /// <summary>The player's own name is marked.</summary>
    internal static string Marked(string name, bool isSelf) =>
        isSelf ? Loc.Line($"{name} <alpha=#99>({Loc.GetOr("party_panel_you", "вы")})") : name;

    /// <summary>
    /// 437 m becomes bucket 87, and 1240 m becomes 1000 + 12 = 1012. BuildInfoLine turns them back
    /// into 435 m and 1200 m.
    /// </summary>
    public static int DistanceBucket(float metres) =>
        metres < KilometresFrom ? Maths.Round(metres / 5) : FarBuckets + Maths.Round(metres / 100);

    /// <summary>Distance and load, as far as they are known.</summary>
    public static string BuildInfoLine(int? bucket, int packs, int capacity)
    {
        // The offset of FarBuckets tells which step to multiply by. An unknown distance or a
        // capacity of 0 leaves its part out, together with the separator.
        var distance = bucket is { } step ? PartyUiBuild.FormatDistance(step < FarBuckets ? step * 5 : (step - FarBuckets) * 100) : null;
        var cargo = capacity > 0 ? Loc.GetOr("party_hud_cargo", "груз {0}/{1}", packs, capacity) : null;
        return Loc.Join(" · ", new[] { distance, cargo }.OfType<string>());
    }

    /// <summary>Everything is written anew at the next <see cref="Show"/>.</summary>
    public void ResetState() => (_member, _info) = (default, default);

    public void Show(PartyManager.Member member, PartyManager party, bool nameWithClass)
    {
        ActorNumber = member.actorNumber;
        var player = Rooms.GetPlayer(member.actorNumber);
        // The skin is compared too, since it comes from the room player and not from the member.
        // nameWithClass is not compared: a row that is to switch it needs ResetState first.
        if (_member.Changes((member, player?.Properties[MultiplayerProps.Skin])))
            ShowWho(member, player, nameWithClass);
        var bucket = PointAt(member, party);
        party.TryGetMemberCargo(member, out var packs, out var capacity);
        if (_info.Changes((bucket, packs, capacity)))
            infoText.Text = BuildInfoLine(bucket, packs, capacity);
        // TryGetMemberVoice decides whether the icon is seen at all, and its out value picks the
        // colour.
        micIcon.Node.IsActive = party.TryGetMemberVoice(member, out var speaking);
        micIcon.Color = speaking ? micSpeakingColor : micIdleColor;
        kickButton?.Subject = ActorNumber;
        kickButton?.Node.IsActive = party.IsLeader && !member.isSelf;
    }

    private void ShowWho(PartyManager.Member member, RoomPlayer? player, bool nameWithClass)
    {
        portrait.ShowOrHide(SkinManager.FaceOf(player) ?? PartyManager.GetCharacter(member.characterId)?.icon);
        frame.Color = member.isLeader ? leaderFrameColor : memberFrameColor;
        string[] details = [member.level > 0 ? $"{member.level}" : "", nameWithClass ? PartyManager.ClassNameOf(member.characterId) : ""];
        var detail = Loc.Join(" · ", details.Where(static part => part.Length > 0));
        var name = detail.Length > 0 ? Loc.Line($"{member.nick} <size=75%><alpha=#99>{detail}</size>") : member.nick;
        nameText.Text = Marked(name, member.isSelf);
    }

    /// <returns>The bucket of the level distance; none for the player, and for one who is nowhere to be seen.</returns>
    private int? PointAt(PartyManager.Member member, PartyManager party)
    {
        // Both need a value beforehand, because the chain below stops at its first failure and may
        // not reach the calls that set them.
        Vector3 theirs = default,
            own = default;
        arrow.Node.IsActive =
            !member.isSelf
            && party.TryGetMemberPosition(member, out theirs)
            && party.TryGetMember(party.LocalActor, out var self)
            && party.TryGetMemberPosition(self, out own);
        if (!arrow.Node.IsActive)
            return null;
        var ahead = (Camera.Main?.Node ?? LocalPlayerRig.PlayerTransform)?.Forward ?? Vector3.UnitZ;
        // The angle is taken relative to the view: a member straight ahead gives 0, whichever way
        // the camera faces. Without a camera the player's own direction serves, and failing that
        // the Z axis.
        arrow.Rect.Angle = -Maths.DeltaAngle(Maths.HeadingOf(ahead), Maths.HeadingOf(theirs - own));
        return DistanceBucket(Maths.FlatDistance(theirs, own));
    }
}

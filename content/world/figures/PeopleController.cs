namespace Quarnby.Content;

/// <summary>
/// What people do, from bottom to top: the whole body, what the hands carry, drinking and talking, emotes, fighting.
/// "Pace" (metres a second over the ground) and "TurnRate" are measured, all other parameters are told.
/// </summary>
public static class PeopleController
{
    private static IReadOnlyDictionary<string, Clip> Clips => FigureKinds.Human.Clips;

    [Resource("Animators/People")]
    private static AnimatorController Make() => Make("People", seat: "SitIdle");

    /// <summary>For the one at the wheel; "Reversing", "Shifting" and "Danger" show on top.</summary>
    [Resource("Animators/Driver")]
    private static AnimatorController MakeDriver() => Make("Driver", seat: "SitDrive");

    /// <summary>On the menu's podiums.</summary>
    [Resource("Animators/Podium")]
    private static AnimatorController MakePodium()
    {
        var controller = new AnimatorController("Podium");
        var body = controller.AddLayer("Base");
        var idle = Loop(body, "Idle");
        var selected = body.Add("PodiumSelected", Clips["PodiumSelected"]);
        body.To(selected, 0.25f, idle).If("Selected");
        body.To(idle, 0.3f, selected).Unless("Selected");
        return controller;
    }

    private static AnimatorController Make(string name, string seat)
    {
        var controller = new AnimatorController(name);
        // No rule asks for these: they are the pace of figures that don't measure their own.
        controller.Declare("Speed");
        controller.Declare("MotionSpeed", 1);
        AddBody(controller.AddLayer("Base"), seat);
        if (seat == "SitDrive")
            AddDriving(controller.AddLayer("Drive"));
        AddCarrying(controller.AddLayer("Carry"));
        AddConsuming(controller.AddLayer("UpperBody_Consume"));
        AddTalking(controller.AddLayer("Talk"));
        AddEmotes(controller.AddLayer("Emote"));
        AddFighting(controller);
        return controller;
    }

    private static void AddBody(AnimatorLayer body, string seatClip)
    {
        var idle = Loop(body, "Idle");
        var look = body.Add("IdleLook", Clips["IdleLook"]);
        var (walk, run, stop) = (body.Add("Walk", Clips["Walk"]), body.Add("Run", Clips["Run"]), body.Add("Stop", Clips["Stop"]));
        var (jump, air, land) = (Aloft(body, "JumpStart"), Aloft(body, "InAir"), body.Add("Land", Clips["Land"]));
        var (chop, mine) = (body.Add("Chop", Clips["Chop"]), body.Add("Mine", Clips["Mine"]));
        var (saw, hammer) = (body.Add("Saw", Clips["Saw"]), body.Add("Hammer", Clips["Hammer"]));
        var seat = Aloft(body, seatClip);
        seat.StartsAnywhere = true;
        chop.StartAt = mine.StartAt = 0.1f;
        // Only played by name; they lead back to standing where they end.
        var deeds = new[]
        {
            body.Add("PickUp", Clips["PickUp"]),
            body.Add("PutDown", Clips["PutDown"]),
            body.Add("PetDog", Clips["PetDog"]),
        };
        foreach (var name in (string[])["EnterVehicle", "Sleep", "DeskWork"])
            Aloft(body, name);

        body.To(seat, 0.25f).If("IsSitting");
        body.To(idle, 0.25f, seat).Unless("IsSitting");

        body.To(jump, 0.05f, idle, look, walk, run, stop, land, chop, mine, saw, hammer).If("Jump");
        body.To(air, 0.15f, idle, look, walk, run, stop, land, chop, mine, saw, hammer).If("FreeFall");
        body.To(air, 0.15f, jump).AtEnd(0.8f);
        body.To(land, 0.04f, air).If("Grounded");
        body.To(run, 0.15f, land).Above("Pace", 2.9f).AtEnd(0.2f);
        body.To(walk, 0.15f, land).Above("Pace", 0.4f).AtEnd(0.3f);
        body.To(idle, 0.15f, land).AtEnd(0.8f);

        body.To(hammer, 0.2f, idle, look, walk, run, stop).If("IsChopping").If("IsToolPowered").If("IsMining");
        body.To(saw, 0.2f, idle, look, walk, run, stop).If("IsChopping").If("IsToolPowered");
        body.To(mine, 0.15f, idle, look, walk, run, stop).If("IsChopping").If("IsMining");
        body.To(chop, 0.15f, idle, look, walk, run, stop).If("IsChopping");
        body.To(idle, 0.2f, chop, mine, saw, hammer).Unless("IsChopping");

        body.To(walk, 0.15f, idle, look, stop).Above("Pace", 0.25f).Below("Pace", 2.9f);
        body.To(run, 0.15f, idle, look, stop).Above("Pace", 2.9f);
        body.To(walk, 0.15f, idle, look).Above("TurnRate", 90);
        body.To(run, 0.2f, walk).Above("Pace", 3f);
        // Who brakes hard will stand in a moment; who doesn't goes on at a walk.
        body.To(stop, 0.12f, run).Below("Pace", 1.5f);
        body.To(walk, 0.2f, run).Below("Pace", 2.7f).Below("Braking", 5);
        body.To(idle, 0.2f, walk).Below("Pace", 0.2f).Below("TurnRate", 45);
        body.To(idle, 0.2f, stop).AtEnd(0.7f);

        body.To(look, 0.3f, idle).After(7, 20);
        body.To(idle, 0.3f, look).AtEnd(0.92f);
        body.To(walk, 0.2f, deeds).Above("Pace", 0.5f);
        body.To(idle, 0.2f, deeds).AtEnd(0.9f);
    }

    private static void AddDriving(AnimatorLayer drive)
    {
        var calm = drive.Add("Empty");
        var (reverse, shift, danger) = (
            Loop(drive, "DriveReverse"),
            drive.Add("DriveShift", Clips["DriveShift"]),
            drive.Add("DriveDanger", Clips["DriveDanger"])
        );
        drive.To(danger, 0.08f).If("Danger");
        drive.To(calm, 0.2f, danger).AtEnd(0.8f);
        drive.To(reverse, 0.3f, calm, shift).If("Reversing");
        drive.To(calm, 0.3f, reverse).Unless("Reversing");
        drive.To(shift, 0.1f, calm).If("Shifting");
        drive.To(calm, 0.15f, shift).AtEnd(0.75f).Unless("Shifting");
    }

    private static void AddCarrying(AnimatorLayer carry)
    {
        var empty = carry.Add("Empty");
        var (hold, walk, oneHand) = (Loop(carry, "CarryIdle"), carry.Add("CarryWalk", Clips["CarryWalk"]), Loop(carry, "CarryOneHand"));
        carry.To(empty, 0.2f, hold, walk).Unless("IsCarrying");
        carry.To(empty, 0.2f, oneHand).Unless("IsCarryingCanister");
        carry.To(walk, 0.2f, empty, hold).If("IsCarrying").Above("Pace", 0.25f).Below("Pace", 2.9f);
        carry.To(hold, 0.2f, empty).If("IsCarrying");
        carry.To(hold, 0.2f, walk).Below("Pace", 0.2f);
        carry.To(hold, 0.2f, walk).Above("Pace", 3);
        carry.To(oneHand, 0.2f, empty).If("IsCarryingCanister");
    }

    private static void AddConsuming(AnimatorLayer consume)
    {
        var empty = consume.Add("Empty");
        foreach (var (flag, name) in (ReadOnlySpan<(string, string)>)[("IsDrinking", "Drinking"), ("IsSmoking", "Smoking")])
        {
            AnimatorState Add(string state) => consume.Add(state, Clips[state], speedParameter: "ConsumeSpeed");
            var (start, loop, stop) = (Add(name + "_Start"), Add(name), Add(name + "_Stop"));
            consume.To(start, 0.2f, empty, stop).If(flag);
            consume.To(loop, 0.1f, start).If(flag).AtEnd(0.95f);
            consume.To(stop, 0.2f, start, loop).Unless(flag);
            consume.To(empty, 0.2f, stop).AtEnd(0.7f);
        }
        var eat = consume.Add("Eat", Clips["Eat"]);
        consume.To(eat, 0.2f, empty).If("IsEating");
        consume.To(empty, 0.2f, eat).Unless("IsEating");
    }

    private static void AddTalking(AnimatorLayer speech)
    {
        var empty = speech.Add("Empty");
        var (talk, listen) = (Loop(speech, "Talk"), Loop(speech, "Listen"));
        speech.To(talk, 0.3f, empty, listen).If("IsTalking");
        speech.To(listen, 0.3f, empty, talk).If("IsListening").Unless("IsTalking");
        speech.To(empty, 0.3f, talk, listen).Unless("IsTalking").Unless("IsListening");
    }

    /// <summary>One state for all emotes: the game puts the clip of the wanted one in the place of "EmotePlaceholder".</summary>
    private static void AddEmotes(AnimatorLayer emotes)
    {
        var empty = emotes.Add("Empty");
        var emote = emotes.Add("Emote", Clips["Wave"].As("EmotePlaceholder"));
        emotes.To(emote, 0.2f, empty).If("IsEmoting");
        emotes.To(empty, 0.2f, emote).Unless("IsEmoting");
    }

    private static void AddFighting(AnimatorController controller)
    {
        var layout = FigureKinds.Human.Rig.Layout;
        var fight = controller.AddLayer("Fight");
        fight.StandingOnly = layout.Mask("hipsPlace", "hips", "rightFoot", "leftFoot", "rightKnee", "leftKnee");
        var empty = fight.Add("Empty");
        var (stance, block, low) = (Loop(fight, "Stance"), Loop(fight, "Block"), Loop(fight, "BlockLow"));
        var punches = Array.ConvertAll(
            ["PunchL", "PunchR", "PunchBodyL", "PunchBodyR"],
            name => fight.Add(name, Clips[name], "PunchSpeed")
        );
        var hits = Array.ConvertAll(
            ["HitLight", "HitL", "HitR", "HitBody1", "HitBody2", "BlockHitHigh", "BlockHitLow"],
            name => fight.Add(name, Clips[name], "ReactSpeed")
        );
        fight.To(empty, 0.2f, stance, block, low).Unless("IsFighting");
        fight.To(low, 0.12f, stance, block).If("IsBlocking").If("BlockLow");
        fight.To(block, 0.12f, stance, low).If("IsBlocking").Unless("BlockLow");
        fight.To(stance, 0.2f, empty).If("IsFighting");
        fight.To(stance, 0.15f, block, low).Unless("IsBlocking");
        fight.To(stance, 0.1f, [.. punches, .. hits]).AtEnd(0.85f).If("IsFighting");
        fight.To(empty, 0.2f, [.. punches, .. hits]).AtEnd(0.85f);

        var full = controller.AddLayer("FightFull");
        var none = full.Add("Empty");
        var (dodge, getUp) = (full.Add("Dodge", Clips["Dodge"], "ReactSpeed"), full.Add("GetUp", Clips["GetUp"]));
        (dodge.Speed, getUp.StandsOnGround) = (2, false);
        full.To(none, 0.2f, dodge, getUp).AtEnd(0.92f);
    }

    private static AnimatorState Loop(AnimatorLayer layer, string clip)
    {
        var state = layer.Add(clip, Clips[clip]);
        state.StartsAnywhere = true;
        return state;
    }

    /// <summary>A state whose feet don't look for the ground.</summary>
    private static AnimatorState Aloft(AnimatorLayer layer, string clip)
    {
        var state = layer.Add(clip, Clips[clip]);
        state.StandsOnGround = false;
        return state;
    }
}

namespace Quarnby.Engine;

internal static class Routines
{
    private static readonly List<Routine> Running = [];

    public static Routine Run(Component owner, IEnumerator<Wait> steps)
    {
        var routine = new Routine(owner, steps);
        if (owner.IsDestroyed || !owner.Node.IsActiveInTree)
        {
            Log.Warning($"[Routine] \"{owner.Node.Name}\" is not active, so nothing was started on it.", owner);
            routine.Stop();
            return routine;
        }
        Advance(routine);
        if (!routine.IsDone)
            Running.Add(routine);
        return routine;
    }

    public static void StopAll(Component owner)
    {
        for (var i = 0; i < Running.Count; i++)
            if (Running[i].Owner == owner && !Running[i].IsDone)
                Running[i].Stop();
    }

    public static void Resume(bool afterPhysics)
    {
        var count = Running.Count;
        for (var i = 0; i < count; i++)
        {
            var routine = Running[i];
            if (routine.IsDone || routine.WaitsForPhysics != afterPhysics || !IsDue(routine))
                continue;
            Advance(routine);
            if (PassClock.IsOn)
                PassClock.Lap(routine.Owner.GetType().Name);
        }
        if (!afterPhysics)
            Running.RemoveAll(static r => r.IsDone);
    }

    private static bool IsDue(Routine routine)
    {
        try
        {
            return routine.IsDue;
        }
        catch (Exception failure)
        {
            Log.Exception(failure, routine.Owner);
            routine.Stop();
            return false;
        }
    }

    private static void Advance(Routine routine)
    {
        try
        {
            routine.Advance();
        }
        catch (Exception failure)
        {
            Log.Exception(failure, routine.Owner);
            routine.Stop();
        }
    }

    [AtStart(StartStage.Clean)]
    private static void Reset() => Running.Clear();
}

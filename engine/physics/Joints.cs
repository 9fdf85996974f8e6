namespace Quarnby.Engine;

/// <summary>Keeps all joints in step with their bodies.</summary>
internal static class Joints
{
    private static readonly List<Joint> All = [];

    public static void Add(Joint joint) => All.Add(joint);

    public static void Remove(Joint joint) => All.Remove(joint);

    public static void Refresh()
    {
        foreach (var joint in All)
            joint.Refresh();
    }

    public static void BreakOverloaded()
    {
        if (All.Count == 0)
            return;
        var seconds = Time.Step / Physics.World.SubstepCount;
        // Whoever hears of one that broke may take others away.
        for (var i = All.Count - 1; i >= 0; i = Math.Min(i, All.Count) - 1)
        {
            var joint = All[i];
            joint.Measure(seconds);
            if (joint.Force > joint.BreakForce)
                joint.Break();
        }
    }

    [AtStart(StartStage.Clean)]
    private static void Reset() => All.Clear();
}

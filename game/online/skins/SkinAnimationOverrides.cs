namespace Quarnby;

public static class SkinAnimationOverrides
{
    /// <summary>Takes the last skin's clips out of a figure's own controller and puts the next one's in.</summary>
    /// <param name="appliedOriginals">What is replaced now; the caller keeps it from skin to skin.</param>
    public static void Apply(AnimatorController? overrideController, List<(Clip Original, Clip Own)> pairs, List<Clip> appliedOriginals)
    {
        if (overrideController is null)
            return;
        foreach (var original in appliedOriginals)
            overrideController.Replace(original, null);
        appliedOriginals.Clear();
        foreach (var (original, own) in pairs)
        {
            overrideController.Replace(original, own);
            appliedOriginals.Add(original);
        }
    }
}

namespace Quarnby.Engine;

/// <summary>
/// How a model is made. <see cref="Make"/> returns at once; the parts are built, lit and kept in the cache when something
/// first asks for the meshes.
/// </summary>
public static class ModelRecipe
{
    /// <param name="build">Called once for each level of detail, on any thread.</param>
    public static Model Make(string name, Action<ModelKit> build, Baking? baking = null, float vanishAt = 0)
    {
        baking ??= Baking.Usual;
        return new(name, () => Bake(name, build, baking), baking.SwitchAt) { VanishAt = vanishAt };
    }

    /// <summary>Makes many models at once on worker threads.</summary>
    public static void Prepare(IReadOnlyCollection<Model> models, IProgress<float>? progress = null)
    {
        var done = 0;
        Parallel.ForEach(models, model =>
        {
            _ = model.Levels;
            progress?.Report((float)Interlocked.Increment(ref done) / models.Count);
        });
    }

    private static Mesh[] Bake(string name, Action<ModelKit> build, Baking baking)
    {
        var shapes = new Shape[baking.Levels];
        for (var level = 0; level < shapes.Length; level++) shapes[level] = ModelKit.Build(build, baking.DetailOf(level));
        return ModelCache.GetOrBake(name, shapes, baking);
    }
}

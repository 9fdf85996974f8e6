using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Quarnby.Engine;

/// <summary>
/// How a model is made. <see cref="Make"/> returns at once; the parts are built, lit and kept in the cache when something
/// first asks for the meshes.
/// </summary>
public static class ModelRecipe
{
    private static readonly ConcurrentBag<(Assembly Maker, Model Model)> Known = [];

    /// <param name="build">Called once for each level of detail, on any thread.</param>
    public static Model Make(string name, Action<ModelKit> build, Baking? baking = null, float vanishAt = 0)
    {
        baking ??= Baking.Usual;
        var model = new Model(name, () => Bake(name, build, baking), baking.SwitchAt) { VanishAt = vanishAt };
        Known.Add((build.Method.Module.Assembly, model));
        return model;
    }

    /// <summary>One model out of several, each at its place: for pictures, and for what is drawn in large numbers.</summary>
    public static Model Join(string name, params (Model Model, Vector3 At, float Yaw)[] parts)
    {
        var main = parts[0].Model;
        return new(name, () => [.. Enumerable.Range(0, main.Levels.Length).Select(JoinLevel)], main.SwitchAt) { VanishAt = main.VanishAt };

        Mesh JoinLevel(int level)
        {
            var (vertices, indices) = (new List<Vertex>(), new List<int>());
            foreach (var (model, at, yaw) in parts)
            {
                // What has vanished before this level begins is no part of it.
                if (level > 0 && model.VanishAt > 0 && model.VanishAt <= main.SwitchAt[level - 1])
                    continue;
                var mesh = model.Levels[Math.Min(level, model.Levels.Length - 1)];
                var (first, turn) = (vertices.Count, Maths.Yaw(yaw));
                foreach (var vertex in mesh.Vertices)
                    vertices.Add(
                        vertex with
                        {
                            Position = Vector3.Transform(vertex.Position, turn) + at,
                            Normal = Vector3.Transform(vertex.Normal, turn),
                        }
                    );
                foreach (var index in mesh.Indices)
                    indices.Add(first + index);
            }
            return new(name, [.. vertices], [.. indices]);
        }
    }

    /// <summary>Makes many models at once on worker threads.</summary>
    public static void Prepare(IReadOnlyCollection<Model> models, IProgress<float>? progress = null)
    {
        var done = 0;
        Parallel.ForEach(
            models,
            new ParallelOptions { TaskScheduler = TaskScheduler.Current },
            model =>
            {
                _ = model.Levels;
                progress?.Report((float)Interlocked.Increment(ref done) / models.Count);
            }
        );
    }

    /// <summary>Makes every model, so that nothing has to be baked when it first comes into sight.</summary>
    public static void PrepareAll(Assembly assembly, IProgress<float>? progress = null) => Prepare(FindAll(assembly), progress);

    /// <summary>Every model that the assembly holds in a static field, itself, in a record or in an array.</summary>
    public static IReadOnlyCollection<Model> FindAll(Assembly assembly)
    {
        const BindingFlags statics = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        foreach (var type in assembly.GetTypes())
            if (!type.ContainsGenericParameters && type.GetFields(statics).Any(static f => HoldsModel(f.FieldType)))
                RuntimeHelpers.RunClassConstructor(type.TypeHandle);
        return [.. Known.Where(known => known.Maker == assembly).Select(static known => known.Model)];

        static bool HoldsModel(Type type) =>
            type.IsArray
                ? HoldsModel(type.GetElementType()!)
                : type == typeof(Model) || type.GetProperties().Any(static p => p.PropertyType == typeof(Model));
    }

    private static Mesh[] Bake(string name, Action<ModelKit> build, Baking baking)
    {
        var shapes = new Shape[baking.Levels];
        for (var level = 0; level < shapes.Length; level++)
            shapes[level] = ModelKit.Build(build, baking.DetailOf(level));
        return ModelCache.GetOrBake(name, shapes, baking);
    }
}

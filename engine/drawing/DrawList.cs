using System.Runtime.InteropServices;

namespace Quarnby.Engine;

/// <summary>
/// The draw commands of one view: each draws a range of instances of one mesh with one material. What is added is grouped,
/// sorted and sent at once; a steady picture makes no garbage.
/// </summary>
public sealed class DrawList : IDisposable
{
    private const int PurgeEvery = 600;

    /// <summary>Of some forty figures.</summary>
    private const int FirstBoneRows = 6000;
    private readonly Dictionary<(Mesh, Material, ValueSet?), DrawCommand> _known = [];
    private readonly List<DrawCommand> _commands = [];
    private readonly List<Vector4> _bones = new(FirstBoneRows);
    private Instance[] _packed = [];
    private int[] _arguments = [];
    private GpuBuffer? _instances,
        _boneBuffer;
    private int _views;

    internal List<DrawCommand> Commands => _commands;

    /// <summary>The second kind of command, whose copies are counted on the graphics device.</summary>
    internal List<BatchDraw> Batches { get; } = [];

    /// <summary>What a batch draws near the eye: only the ground below it is this list's business.</summary>
    internal List<(Mesh Mesh, Instance Instance)> Standing { get; } = [];
    internal int InstanceCount { get; private set; }
    internal int TriangleCount { get; private set; }

    /// <summary>It waits for the graphics device.</summary>
    internal int ReadAllTriangles() => TriangleCount + Batches.Sum(static draw => draw.ReadBack().Triangles);

    internal void Clear()
    {
        if (++_views % PurgeEvery == 0)
            ForgetUnused();
        foreach (var command in _commands)
            command.Clear();
        _commands.Clear();
        Batches.Clear();
        Standing.Clear();
        _bones.Clear();
    }

    internal void Add(Mesh mesh, Material material, in Instance instance, float distance, ValueSet? values = null) =>
        CommandFor(mesh, material, values).Add(instance, distance);

    /// <summary>Many at once; the distance is that of the nearest.</summary>
    public void Add(Mesh mesh, Material material, ReadOnlySpan<Instance> instances, float distance) =>
        CommandFor(mesh, material, null).Add(instances, distance);

    /// <summary>Adds the bones of a figure and answers the number of the first, for <see cref="Instance.FirstBone"/>.</summary>
    internal uint AddBones(ReadOnlySpan<Matrix4x4> bones)
    {
        var first = _bones.Count / 3;
        foreach (ref readonly var m in bones)
        {
            _bones.Add(new(m.M11, m.M21, m.M31, m.M41));
            _bones.Add(new(m.M12, m.M22, m.M32, m.M42));
            _bones.Add(new(m.M13, m.M23, m.M33, m.M43));
        }
        return (uint)first;
    }

    internal DrawCommand CommandFor(Mesh mesh, Material material, ValueSet? values)
    {
        ref var command = ref CollectionsMarshal.GetValueRefOrAddDefault(_known, (mesh, material, values), out _);
        command ??= new(mesh, material, values);
        if (command.Count == 0 && !command.IsListed)
        {
            command.IsListed = true;
            command.LastView = _views;
            _commands.Add(command);
        }
        return command;
    }

    /// <summary>Solid things near to far, so that hidden ones cost little; then what one sees through, far to near.</summary>
    internal void Sort()
    {
        _commands.Sort(
            static (a, b) =>
            {
                var (first, second) = (a.Material.Kind, b.Material.Kind);
                var (late, later) = (a.Material.IsSeeThrough, b.Material.IsSeeThrough);
                if (late != later)
                    return late ? 1 : -1;
                if (late)
                    return b.Nearest.CompareTo(a.Nearest);
                return first != second ? first - second : a.Nearest.CompareTo(b.Nearest);
            }
        );
        InstanceCount = TriangleCount = 0;
        foreach (var command in _commands)
        {
            if (command.Material.IsSeeThrough)
                command.SortFarToNear();
            command.First = InstanceCount;
            InstanceCount += command.Count;
            TriangleCount += command.Count * command.Mesh.TriangleCount;
        }
    }

    /// <summary>Takes the draws of the batch groups for one split of the view that they culled last.</summary>
    /// <param name="areCounted">No kernel will change the numbers of copies any more.</param>
    internal void AddBatches(CullingViewKind kind, int split, bool areCounted)
    {
        Batches.Clear();
        BatchGroup.AddAllTo(this, kind, split);
        if (areCounted && Gpu.IsSoftware)
            LeaveOutEmpty();
        // Near before far, so that what is hidden costs little. Those that fade have a shader of their own.
        Batches.Sort(static (a, b) => OrderOf(a).CompareTo(OrderOf(b)));

        static (int, bool, float, int) OrderOf(in BatchDraw draw) =>
            ((int)draw.Material.Kind, draw.Fades, draw.SortingDistance, draw.ArgumentsByteOffset);
    }

    /// <summary>Sends instances and bones to the graphics device and makes them the ones that are drawn from.</summary>
    internal void Send()
    {
        if (_packed.Length < InstanceCount)
            _packed = new Instance[InstanceCount * 3 / 2];
        foreach (var command in _commands)
            command.Instances.CopyTo(_packed.AsSpan(command.First));
        _instances ??= new(changesOften: true);
        _instances.Replace<Instance>(_packed.AsSpan(0, InstanceCount));
        if (_bones.Count == 0)
            return;
        _boneBuffer ??= new(changesOften: true);
        _boneBuffer.Replace<Vector4>(CollectionsMarshal.AsSpan(_bones));
    }

    internal void Bind() => MeshStore.BindInstances(_instances!, _boneBuffer);

    /// <summary>Gives back the memory of the graphics device; the list can be filled again.</summary>
    public void Dispose()
    {
        _instances?.Dispose();
        _boneBuffer?.Dispose();
        (_instances, _boneBuffer) = (null, null);
    }

    /// <summary>
    /// More than half of them draw nothing. To a graphics card that is cheap; where the processor draws, the numbers are at hand,
    /// and each draw costs it time.
    /// </summary>
    private void LeaveOutEmpty()
    {
        GraphicsBuffer? read = null;
        var kept = 0;
        for (var i = 0; i < Batches.Count; i++)
        {
            var draw = Batches[i];
            if (draw.Arguments != read)
                ReadArguments(read = draw.Arguments);
            if (_arguments[(draw.ArgumentsByteOffset / sizeof(int)) + 1] > 0)
                Batches[kept++] = draw;
        }
        Batches.RemoveRange(kept, Batches.Count - kept);
    }

    private void ReadArguments(GraphicsBuffer buffer)
    {
        var words = (int)(buffer.Bytes / sizeof(int));
        if (_arguments.Length < words)
            _arguments = new int[words];
        buffer.Read(0, _arguments.AsSpan(0, words));
    }

    private void ForgetUnused()
    {
        foreach (var (key, command) in _known)
            if (_views - command.LastView > PurgeEvery)
                _known.Remove(key);
    }
}

/*
 * Play applies random operations to the renderer and to its model, a list of chunks that map slots
 * to things, and compares the two after every frame. A slot is numbered across the whole renderer
 * as pool * 16 + place in the pool. Bulk writes settle later than other changes, so their
 * instances wait in the chunk until TakeWritten learns where they went. The fixed seed makes a
 * failing run repeatable.
 */
using System.Runtime.CompilerServices;

namespace Quarnby.Tests;

/// <summary>Does random things to the renderer and to a plain model of it, and compares the two: in the bookkeeping, on the GPU and in what is drawn.</summary>
public sealed class InstanceModelTests
{
    [Theory]
    [InlineData(1, false, NegativeScaleMode.FlipWinding)]
    [InlineData(2, false, NegativeScaleMode.ForcePositiveScale)]
    [InlineData(3, true, NegativeScaleMode.FlipWinding)]
    [InlineData(4, true, NegativeScaleMode.ForcePositiveScale)]
    public void Whatever_is_done_in_whatever_order_the_renderer_holds_what_a_plain_list_would(
        int seed,
        bool onDevice,
        NegativeScaleMode mode
    )
    {
        // Taken outside the using block and compared after it, so a buffer that survives the bench
        // fails the test.
        var bytesBefore = GraphicsBuffer.BytesInUse;
        using (var bench = new InstanceBench(config => config.negativeScaleMode = mode, onDevice))
        {
            // Things lie between 0 and 99 on each axis. The camera stands centred in front of them
            // because ComparePicture expects every shown one to be drawn.
            bench.Run.Scene.Add("camera").Add<Camera>().Node.Position = new(50, 50, -150);
            var play = new Play(bench, new(seed));
            var (hasGrown, hasShrunk) = (false, false);
            for (var frame = 0; frame < 300; frame++)
            {
                var capacity = bench.Renderer.PoolCapacity;
                // The last 20 of every 100 frames mostly free chunks, which gives the pool buffer
                // a reason to shrink.
                play.Frame(isEmptying: frame % 100 >= 80);
                play.CompareBookkeeping();
                if (onDevice)
                {
                    play.CompareBuffers();
                    play.ComparePicture();
                }
                hasGrown |= bench.Renderer.PoolCapacity > capacity;
                hasShrunk |= bench.Renderer.PoolCapacity < capacity;
            }
            // Guards the test itself: a run that never resized in both directions would have left
            // out the riskiest paths.
            Assert.True(hasGrown && hasShrunk);
        }
        Assert.Equal(bytesBefore, GraphicsBuffer.BytesInUse);
    }

    /// <summary>
    /// Holds what was asked for, with the scale as given; Stored applies the scale mode when
    /// comparing. As a class it can be changed in place through the dictionary.
    /// </summary>
    private sealed class Thing(InstanceData data)
    {
        public InstanceData Data = data;
        public bool IsHidden;
        /// <summary>
        /// Packed as on the GPU. It is zero until a colour is set, and CompareBuffers expects the
        /// same of a new slot.
        /// </summary>
        public uint Color;

        /// <summary>
        /// An instance with a negative prototype takes up a slot and counts in its chunk, but is
        /// never drawn.
        /// </summary>
        public bool IsShown => !IsHidden && Data.signatureIndex >= 0;
    }

    private sealed class Chunk(int id)
    {
        public int Id => id;
        public Dictionary<int, Thing> BySlot { get; } = [];

        /// <summary>Written, but its slots aren't known yet.</summary>
        public InstanceData[]? Waiting { get; set; }
    }

    private sealed class Play(InstanceBench bench, Random dice)
    {
        private readonly KelvaneRenderer _renderer = bench.Renderer;
        private readonly List<Chunk> _chunks = [];

        /// <summary>
        /// Runs up to 39 steps before the frame, so that several changes meet in one commit. While
        /// emptying, about half of the steps free a chunk.
        /// </summary>
        public void Frame(bool isEmptying)
        {
            for (var steps = dice.Next(40); steps > 0; steps--)
            {
                Step(isEmptying && dice.Next(2) == 0 ? 2 : dice.Next(30));
                TakeWritten();
            }
            Run.Frames(1);
            // The frame settles the writes still pending, so no chunk may be waiting when the
            // comparison begins.
            TakeWritten();
        }

        public void CompareBookkeeping()
        {
            // Also a check: ToDictionary throws if two chunks claim the same slot.
            var things = _chunks.SelectMany(chunk => chunk.BySlot).ToDictionary();
            foreach (var chunk in _chunks)
            {
                Assert.Null(chunk.Waiting);
                Assert.Equal(chunk.BySlot.Count, _renderer.GetChunkInstanceCount(chunk.Id));
                var pools = Enumerable
                    .Range(0, _renderer.GetChunkPoolCount(chunk.Id))
                    .Select(i => _renderer.GetChunkPoolIndex(chunk.Id, i));
                // Occupied slots include hidden ones. Slot 35 is place 3 in pool 2.
                Assert.Equal(
                    chunk.BySlot.Keys.Order(),
                    SlotsOf(pools).Where(slot => _renderer.IsPoolSlotOccupied(slot / 16, slot % 16)).Order()
                );
            }
            // A pool counts only while something is in it, so the renderer must have given back
            // the pools that were emptied.
            Assert.Equal(things.Keys.Select(slot => slot / 16).Distinct().Count(), _renderer.AllocatedPoolCount);
            Assert.Equal(
                things.Where(pair => pair.Value.IsShown).Select(pair => pair.Key).Order(),
                Enumerable.Range(0, _renderer.PoolCapacity * 16).Where(_renderer.IsInstanceEnabled)
            );
            var ofPrototype = things.Values.ToLookup(thing => thing.Data.signatureIndex);
            for (var proto = 0; proto < _renderer.PrototypeCount; proto++)
            {
                Assert.Equal(ofPrototype[proto].Count(), _renderer.GetPrototypeInstanceCount(proto));
                // Only x can be negative in Some, so its sign is enough to tell a mirrored
                // instance. With ForcePositiveScale the count must be zero.
                Assert.Equal(ofPrototype[proto].Count(thing => Stored(thing.Data.scale).X < 0), _renderer.GetPrototypeMirroredCount(proto));
            }
        }

        /// <summary>Walks from the chunk records to the slots, as the culling does.</summary>
        public void CompareBuffers()
        {
            var records = Read<GPUChunk>(_renderer.ChunkBuffer!);
            var poolRefs = Read<int>(_renderer.PoolRefBuffer!);
            var words = Read<uint>(_renderer.InstanceBuffer!);
            var matrices = Read<float>(_renderer.MatrixBuffer!);
            // Goes over all records, including those without a chunk in the model, which must lead
            // to no visible slot.
            for (var id = 0; id < records.Length; id++)
            {
                var things = _chunks.Find(chunk => chunk.Id == id)?.BySlot ?? [];
                var slots = SlotsOf(poolRefs.Skip((int)records[id].poolRefStart).Take((int)records[id].poolCount));
                // The low 16 bits hold the prototype, and 0xFFFF stands for an instance that isn't
                // shown. Hidden things and those without a prototype must therefore drop out on
                // both sides.
                Assert.Equal(
                    things.Where(pair => pair.Value.IsShown).Select(pair => (pair.Key, pair.Value.Data.signatureIndex)).Order(),
                    slots.Select(slot => (slot, (int)(words[slot] & 0xFFFF))).Where(pair => pair.Item2 != 0xFFFF).Order()
                );
                foreach (var (slot, thing) in things)
                {
                    var expected = MatrixOf(thing.Data with { scale = Stored(thing.Data.scale) });
                    // A slot has 12 floats, four for each of the matrix's first three columns.
                    // Float 3 is expected[3, 0], the x of the translation; the constant last
                    // column isn't stored.
                    for (var i = 0; i < 12; i++)
                        if (Math.Abs(expected[i % 4, i / 4] - matrices[(slot * 12) + i]) > 0.002f)
                            Assert.Fail($"Slot {slot} isn't at {expected}.");
                    // The colours follow the matrices in the same buffer, one word to a slot, and
                    // are read as floats, so the bits have to be turned back unchanged.
                    Assert.Equal(thing.Color, BitConverter.SingleToUInt32Bits(matrices[(_renderer.ColorRegionByteOffset / 4) + slot]));
                }
            }
        }

        public void ComparePicture()
        {
            Pictures.TakeFrame();
            Assert.Equal(
                _chunks.Sum(chunk => chunk.BySlot.Values.Count(thing => thing.IsShown)),
                Renderer.DrawnMeshes.Sum(mesh => mesh.Copies)
            );
        }

        /// <summary>
        /// The choice, 0 to 29, also sets the weights: two make a chunk, one frees, one maintains,
        /// three rewrite, five add and eighteen edit. Without any chunk, every choice makes one; an
        /// edit of an empty chunk does nothing.
        /// </summary>
        private void Step(int choice)
        {
            // The same few chunks and slots again and again, for that is where changes of one frame cross.
            var chunk = _chunks.Count == 0 ? null : _chunks[dice.Next(2) == 0 ? 0 : dice.Next(_chunks.Count)];
            if (choice < 2 || chunk is null)
                _chunks.Add(new(bench.NewChunk(0, -1)));
            else if (choice == 2)
            {
                _renderer.FreeChunk(chunk.Id);
                _chunks.Remove(chunk);
            }
            else if (choice == 3)
                Maintain();
            else if (choice < 7)
            {
                // A write replaces the whole content, and a later write before the commit replaces
                // a waiting one. The largest count, 128, is just what 8 pools of 16 hold.
                chunk.BySlot.Clear();
                _renderer.WriteChunk(chunk.Id, chunk.Waiting = Some(dice.Next(8) == 0 ? 0 : dice.Next(129)), InstanceBench.Everywhere, 500);
            }
            else if (choice < 12)
                Add(chunk, choice);
            else if (chunk.BySlot.Count > 0)
                Edit(chunk, chunk.BySlot.Keys.Order().ElementAt(dice.Next(Math.Min(3, chunk.BySlot.Count))), choice);
        }

        private void Maintain()
        {
            // Mostly compacts; one time in eight a new prototype joins, which later instances can
            // then use. Before the first one, Some can only give negative prototypes.
            if (dice.Next(8) > 0)
                _renderer.CompactBuffers();
            else
            {
                var signature = InstanceBench.NewSignature();
                signature.asset!.windTreeRendererID = dice.Next(2);
                _renderer.RegisterRenderSignature(signature);
            }
        }

        private void Add(Chunk chunk, int choice)
        {
            // Adds singly, as a batch or by appending. All three report a slot for each instance,
            // or -1 for one that found no place.
            var added = Some(choice < 10 ? 1 : dice.Next(40));
            var slots = new int[added.Length];
            if (choice < 10)
                slots[0] = _renderer.AddInstance(chunk.Id, added[0]);
            else if (choice == 10)
                _renderer.AddInstances(chunk.Id, added, added.Length, slots);
            else
                Assert.Equal(_renderer.AppendInstances(chunk.Id, added, 0, added.Length, slots), slots.Count(slot => slot >= 0));
            // Adding can settle a write that was waiting. Its slots must be in the model before
            // the check for a full chunk counts them.
            TakeWritten();
            foreach (var (slot, data) in slots.Zip(added).Where(pair => pair.First >= 0))
                chunk.BySlot.Add(slot, new(data));
            // The single and the batch add may refuse only when the chunk is full. Appending isn't
            // held to this, only to returning the number that it placed.
            if (choice < 11 && slots.Contains(-1))
                Assert.Equal(_renderer.MaxInstancesPerChunk, chunk.BySlot.Count);
        }

        private void Edit(Chunk chunk, int slot, int choice)
        {
            var (thing, to) = (chunk.BySlot[slot], Some(1)[0]);
            // The setters must leave an instance alone that isn't shown, so the model takes over
            // the change only if the thing was shown before the edit.
            var (moved, isMovable) = (thing.Data, thing.IsShown);
            switch (choice)
            {
                case < 17:
                    // Choice 12 empties the whole pool of the slot, the others remove just one.
                    // ToArray is needed because the loop removes from the dictionary that it
                    // reads.
                    foreach (var one in choice == 12 ? chunk.BySlot.Keys.Where(other => other / 16 == slot / 16).ToArray() : [slot])
                    {
                        _renderer.RemoveInstance(chunk.Id, one);
                        chunk.BySlot.Remove(one);
                    }
                    break;
                case < 21:
                    // Passing IsHidden as the new enabled state toggles it, so the call has to
                    // come before the model's flag flips.
                    _renderer.SetInstanceEnabled(slot, thing.IsHidden);
                    thing.IsHidden ^= true;
                    break;
                case < 24:
                    var color = new Color32((byte)dice.Next(256), (byte)dice.Next(256), 7);
                    _renderer.SetInstanceColor(slot, color);
                    thing.Color = KelvaneJobHelpers.PackColor(color);
                    break;
                case < 26:
                    _renderer.SetInstancePosition(slot, moved.position = to.position);
                    break;
                case 26:
                    _renderer.SetInstanceRotation(slot, moved.rotation = to.rotation);
                    break;
                case 27:
                    _renderer.SetInstanceScale(slot, moved.scale = to.scale);
                    break;
                case 28:
                    moved = to with { signatureIndex = moved.signatureIndex };
                    // Only the second matrix is meant: the pair (1, slot) sends source 1 to the
                    // slot. The prototype stays, since a matrix can't change it.
                    _renderer.StageTRSPatchesFromMatrices([default, MatrixOf(to)], [(1, slot)], 1);
                    break;
                // A patch of the scale alone: the default position and rotation must have no
                // effect. Unlike the setters, it also reaches things that aren't shown, so the
                // model always follows.
                default:
                    (moved.scale, isMovable) = (to.scale, true);
                    _renderer.BulkStageTRSPatches([new((uint)slot, GPUTRSPatchEntry.kScale, default, default, to.scale)], [slot], 1);
                    break;
            }
            if (isMovable)
                thing.Data = moved;
        }

        private void TakeWritten()
        {
            foreach (var chunk in _chunks.Where(chunk => chunk.Waiting is not null && _renderer.IsChunkWritten(chunk.Id)))
            {
                // Instances fill the chunk's pools in order. Number 20 goes to place 4 of the
                // second pool, which is slot 116 if that pool is 7.
                foreach (var (i, data) in chunk.Waiting!.Index())
                    chunk.BySlot.Add((_renderer.GetChunkPoolIndex(chunk.Id, i / 16) * 16) + (i % 16), new(data));
                chunk.Waiting = null;
            }
        }

        /// <summary>
        /// One in four is mirrored by a negative x scale. Prototypes start at -3, so that instances
        /// without a valid one keep turning up.
        /// </summary>
        private InstanceData[] Some(int count) =>
            [
                .. Enumerable
                    .Range(0, count)
                    .Select(_ => new InstanceData(
                        new(dice.Next(100), dice.Next(100), dice.Next(100)),
                        Quaternion.CreateFromYawPitchRoll(dice.Next(6), dice.Next(6), 0),
                        new(dice.Next(4) == 0 ? -2 : 1, dice.Next(1, 4), 1),
                        dice.Next(-3, _renderer.PrototypeCount)
                    )),
            ];

        private Vector3 Stored(Vector3 scale) =>
            bench.Config.negativeScaleMode == NegativeScaleMode.ForcePositiveScale ? Vector3.Abs(scale) : scale;

        /// <summary>
        /// Negative pool references lead nowhere and are skipped. Pool 2 covers the slots 32 to 47.
        /// </summary>
        private static IEnumerable<int> SlotsOf(IEnumerable<int> pools) =>
            pools.Where(pool => pool >= 0).SelectMany(pool => Enumerable.Range(pool * 16, 16));

        /// <summary>
        /// System.Numerics multiplies row vectors from the left, so the scale comes first and the
        /// translation last.
        /// </summary>
        private static Matrix4x4 MatrixOf(InstanceData data) =>
            Matrix4x4.CreateScale(data.scale) * Matrix4x4.CreateFromQuaternion(data.rotation) * Matrix4x4.CreateTranslation(data.position);

        private static T[] Read<T>(GraphicsBuffer buffer)
            where T : unmanaged
        {
            var all = new T[buffer.Bytes / Unsafe.SizeOf<T>()];
            buffer.Read<T>(0, all);
            return all;
        }
    }
}

/*
 * Checks which parts of a player's state go over the wire and which samples the reader turns away.
 * The tests turn a state into a sample with StateSample.Of, or build one directly, and pass it
 * through Travel, which writes it and reads it back. They then compare the values that arrived
 * and, where size matters, the reader's count.
 */
using Quarnby.Wire;

namespace Quarnby.Tests;

public class StateSampleTests
{
    /// <summary>
    /// The byte is the rounded angle plus 128, held within 1 to 255: 126.6 gives 127 + 128 = 255,
    /// -200 stops at 1, and 2.5 rounds to the even 2, giving 130.
    /// </summary>
    [Theory]
    [InlineData(126.6f, 255)]
    [InlineData(-200, 1)]
    [InlineData(-0.5f, 128)]
    [InlineData(2.5f, 130)]
    public void A_driver_sends_nothing_after_the_trailers_angle(float degrees, byte sent)
    {
        var state = new LocalPlayerRig.State
        {
            inVehicle = true,
            hasTrailer = true,
            trailerArticulation = degrees,
            carryKind = 1,
        };
        var (sample, count) = Travel(StateSample.Of(state, teleport: false));
        Assert.Equal((sent, 6), (sample!.Value.Articulation, count));
    }

    [Fact]
    public void What_a_walker_does_arrives_and_an_idle_one_sends_four_values()
    {
        var state = new LocalPlayerRig.State { position = new(1, 2, 3) };
        Assert.Equal(4, Travel(StateSample.Of(state, teleport: true)).Count);

        (state.carryKind, state.carryArg) = (LocalPlayerRig.CarryPack, 7);
        (state.fighting, state.chopToolIndex) = (true, 2);
        var carrying = Travel(StateSample.Of(state, teleport: false)).Sample!.Value;
        Assert.Equal(
            (1, 7, 0, 0f, 2),
            (carrying.CarryKind, carrying.CarryArg, carrying.ConsumeItem, carrying.Stamina01, carrying.ChopState)
        );

        (state.consumeState, state.consumeItem, state.fighting) = (17, 12, false);
        // Drinking displaces the pack, though the state still has it, and without a fight stamina
        // arrives as -1.
        var drinking = Travel(StateSample.Of(state, teleport: false)).Sample!.Value;
        Assert.Equal((17, 12, 0, -1f), (drinking.ConsumeState, drinking.ConsumeItem, drinking.CarryKind, drinking.Stamina01));
    }

    [Theory]
    [InlineData(float.NaN, 0)]
    [InlineData(2e5f, 0)]
    [InlineData(0, -1e9f)]
    public void A_sample_from_outside_the_world_is_dropped(float x, float speed) =>
        Assert.Null(Travel(new(new(x, 0, 0), 0, speed, 0)).Sample);

    private static (StateSample? Sample, int Count) Travel(StateSample sent)
    {
        var writer = new SampleWriter();
        sent.Write(writer);
        var reader = new SampleReader(writer.Written.Span);
        // Tuple parts are evaluated left to right, so the count is taken after the read.
        return (StateSample.TryRead(ref reader, out var read) ? read : null, reader.Count);
    }
}

using Quarnby.Wire;

namespace Quarnby.Tests;

public sealed class TypedValueTests
{
    private static readonly object?[] Values =
    [
        null,
        true,
        (byte)1,
        1,
        1L,
        1f,
        "один",
        new Vector3(1, 2, 3),
        new byte[] { 1 },
        new[] { 1, -70000 },
        new object?[] { 1L, null, new[] { 2 } },
    ];

    [Fact]
    public void A_value_arrives_with_its_type() =>
        Assert.All(
            Values,
            value =>
            {
                var arrived = TypedValue.Decode(TypedValue.Encode(value));
                Assert.Equal(value, arrived);
                Assert.Equal(value?.GetType(), arrived?.GetType());
            }
        );

    [Fact]
    public void Damaged_bytes_never_fail_the_reader_or_give_it_what_is_no_number()
    {
        Assert.Null(TypedValue.Decode(TypedValue.Encode(new object[] { "car", float.NaN })));
        var (random, whole) = (new Random(1), TypedValue.Encode(Values));
        for (var i = 0; i < 3000; i++)
        {
            var bytes = whole[..random.Next(1, whole.Length + 1)];
            bytes[random.Next(bytes.Length)] = (byte)random.Next(256);
            TypedValue.Decode(bytes);
        }
    }

    [Fact]
    public void A_sample_is_read_value_by_value_and_what_is_wrong_or_missing_is_zero()
    {
        var writer = new SampleWriter();
        writer.Write(new Vector3(1, 2, 3));
        writer.Write(float.PositiveInfinity);
        writer.Write(7);
        writer.Write((byte)8);
        writer.Write(9f);
        var sample = new SampleReader(writer.Written.Span[..^1]);

        Assert.Equal(4, sample.Count);
        Assert.Equal((true, new Vector3(1, 2, 3)), (sample.TryRead(out Vector3 position), position));
        Assert.Equal((false, 0f), (sample.TryRead(out float yaw), yaw));
        Assert.False(sample.TryRead(out byte _));
        Assert.Equal((true, (byte)8), (sample.TryRead(out byte flags), flags));
        Assert.False(sample.TryRead(out float _));
    }
}

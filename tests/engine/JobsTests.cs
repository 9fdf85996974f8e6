namespace Quarnby.Tests;

public sealed class JobsTests
{
    private readonly record struct Call(Action Body) : IJob
    {
        public void Execute() => Body();
    }

    private readonly record struct Count(int[] Cells) : IJobFor
    {
        public void Execute(int index) => Interlocked.Increment(ref Cells[index]);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(999)]
    [InlineData(10_007)]
    public void Every_item_is_done_once_and_only_after_the_job_before(int items)
    {
        var cells = new int[items];
        for (var round = 0; round < 50; round++)
        {
            var first = Jobs.Schedule(new Call(() => Array.Fill(cells, 10)));
            Jobs.For(new Count(cells), items, 64, first).Complete();
            Assert.True(first.IsCompleted);
            Assert.Equal(-1, cells.AsSpan().IndexOfAnyExcept(11));
        }
    }

    [Fact]
    public void A_failure_skips_what_follows_and_is_thrown_once()
    {
        var hasFollowed = false;
        var failing = Jobs.Schedule(new Call(() => throw new InvalidDataException()));
        var following = Jobs.Schedule(new Call(() => hasFollowed = true), failing);
        Assert.Throws<InvalidDataException>(following.Complete);
        Assert.False(hasFollowed);

        var next = Jobs.Schedule(new Call(() => hasFollowed = true));
        following.Complete();
        failing.Complete();
        next.Complete();
        Assert.True(hasFollowed);
    }
}

/*
 * Checks which addresses the browser opens, how many display refreshes a frame spans, and that the
 * device id survives a restart of the game loop. The tests read and set static state, each within
 * its own Run.
 */
namespace Quarnby.Tests;

public class DeviceTests
{
    [Theory]
    [InlineData("https://example.org/a b", "https://example.org/a%20b")]
    [InlineData("http://example.org", null)]
    [InlineData("https://example.org@example.com", null)]
    [InlineData("file:///bin/sh", null)]
    [InlineData("/bin/sh", null)]
    [InlineData("", null)]
    public void Only_https_pages_are_opened(string address, string? opened)
    {
        using var run = new Run();
        // The tuple is built from left to right, so Open has run before LastOpened is read.
        Assert.Equal((opened is not null, opened), (Browser.Open(address), Browser.LastOpened));
    }

    /// <summary>
    /// The count is rounded down but is at least one: 165 / 60 = 2.75 gives 2 refreshes and 82.5
    /// frames, while 59.94 / 60 and a target of 0 give 1.
    /// </summary>
    [Theory]
    [InlineData(60, 60, 60)]
    [InlineData(59.94f, 60, 59.94f)]
    [InlineData(75, 60, 75)]
    [InlineData(120, 60, 60)]
    [InlineData(144, 60, 72)]
    [InlineData(165, 60, 82.5f)]
    [InlineData(144, 30, 36)]
    [InlineData(60, 0, 60)]
    public void Frames_last_a_whole_number_of_the_displays_pictures(float refreshRate, int target, float frames)
    {
        using var run = new Run();
        GraphicsSettings.TargetRate = target;
        Assert.Equal(frames, refreshRate / GraphicsSettings.RefreshesPerFrame(refreshRate));
    }

    [Fact]
    public void The_id_of_the_device_is_drawn_once_and_outlives_a_kill()
    {
        using var run = new Run();
        using (SecureRandom.Replace(bytes => bytes.Fill(0x77)))
            _ = DeviceFacts.Id;
        GameLoop.Abandon();
        GameLoop.Start("", [], steppedByHand: true);
        // Sixteen bytes of 0x77 read as 32 sevens. The replacement has ended by now, so an id
        // drawn anew would differ.
        Assert.Equal(new string('7', 32), DeviceFacts.Id);
        Assert.NotEqual(SecureRandom.Bytes(16), SecureRandom.Bytes(16));
        Assert.InRange(DeviceFacts.MemoryMb, 256, int.MaxValue);
    }
}

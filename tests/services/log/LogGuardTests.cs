namespace Quarnby.Tests;

public sealed class LogGuardTests
{
    [Fact]
    public void Exceptions_arrive_as_text_even_those_that_have_none()
    {
        using var log = new CaughtLog();
        AndroidExceptionLogGuard.Install();
        var guard = Log.Handler;
        AndroidExceptionLogGuard.Install();
        Assert.Same(guard, Log.Handler);

        Log.Exception(new InvalidOperationException("a {brace}"));
        Log.Exception(new Speechless());
        Log.Exception(null!);
        Assert.Equal(
            ["System.InvalidOperationException: a {brace}", "Exception (ToString failed): FormatException", "Exception: <null>"],
            log.Errors
        );
    }

    private sealed class Speechless : Exception
    {
        public override string ToString() => $"{int.Parse("x", provider: null)}";
    }
}

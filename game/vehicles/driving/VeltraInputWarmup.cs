namespace Quarnby;

/// <summary>Has the input manager ready before the first drive.</summary>
internal static class VeltraInputWarmup
{
    [AtStart(StartStage.AfterFirstScene)]
    private static void Warmup() => _ = Veltra_InputManager.Instance;
}

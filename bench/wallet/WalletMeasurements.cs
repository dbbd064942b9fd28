namespace Bench;

public static class WalletMeasurements
{
    /// <summary>From the tap on the button below the passcode to the balances, for the first time in a game.</summary>
    [Measure("wallet-unlock")]
    public static Figure Unlock()
    {
        using var stage = new WalletStage(WalletStage.Phrase);
        stage.Open().WaitFor("Forget").Type("Passcode", WalletStage.Passcode);
        stage.Write("INSERT INTO user_point VALUES (1, 'ut', '12.5')"); // or the safe would show it before
        var start = Stopwatch.GetTimestamp();
        stage.Screen.Tap("Confirm");
        stage.WaitFor("12.50");
        return new(Stopwatch.GetElapsedTime(start).TotalMilliseconds, "ms");
    }

    /// <summary>Kills the server two hundred times while a player moves tokens. Fails when one is lost.</summary>
    [Measure("killed-wallet")]
    public static Figure Kill() => new(MoneyTrial.Run(kills: 200, seed: 7).GetAwaiter().GetResult(), "moves made");
}

try
{
    Game.Play(StartOptions.Parse(args));
    return 0;
}
catch (Exception fault) when (fault is ArgumentException or NotSupportedException)
{
    Console.Error.WriteLine(fault.Message);
    return 1;
}

// Starts the game; arguments that Parse refuses print their message and return 1.
StartOptions options;
try
{
    options = StartOptions.Parse(args);
}
catch (Exception fault) when (fault is ArgumentException or NotSupportedException)
{
    Console.Error.WriteLine(fault.Message);
    return 1;
}
Game.Play(options);
return 0;

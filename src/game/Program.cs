try
{
    Game.Play(StartOptions.Parse(args));
    return 0;
}
catch (ArgumentException fault)
{
    Console.Error.WriteLine(fault.Message);
    return 1;
}

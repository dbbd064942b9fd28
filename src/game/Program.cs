using OSTREL.Common;

try
{
    Game.Play(StartOptions.Parse(args));
    return 0;
}
catch (ArgumentException mistake)
{
    Console.Error.WriteLine(mistake.Message);
    return 1;
}

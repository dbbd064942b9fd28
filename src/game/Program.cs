Console.WriteLine("Guild of Six");

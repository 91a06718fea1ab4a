Console.WriteLine("Qov");

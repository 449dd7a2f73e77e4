if (Marchwyn.Desktop.ContactSheet.Run(args)) return;
System.Console.WriteLine("hello");

namespace Vorn.Services; static class Program { static void Main() { } }

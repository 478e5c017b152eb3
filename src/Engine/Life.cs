namespace Vorn.Engine; public static class Life { }

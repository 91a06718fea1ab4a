/*
 * Hands the command line to ContentTool.Run and returns its result.
 */
using Qov.Content;

return ContentTool.Run(args);

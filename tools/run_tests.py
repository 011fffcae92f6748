#!/usr/bin/env python3
"""Runs a GoogleTest program on all cores and prints one closing line. usage: run_tests.py PROGRAM [NAME]"""
import os
import re
import signal
import subprocess
import sys
import time
from concurrent.futures import ThreadPoolExecutor

program, wanted = sys.argv[1], (sys.argv[2] if len(sys.argv) > 2 else "").lower()

# Without the first option the leak check sometimes crashes on the thread-local data of the graphics driver.
OPTIONS = "intercept_tls_get_addr=0:handle_abort=1"
# Short stacks for each allocation save an eighth of the time. Freed memory is reused after another 32 MB have been freed,
# which is many frames of the game. The default of 256 MB takes a quarter more time, since all memory is cold by then.
QUICK = OPTIONS + ":malloc_context_size=4:quarantine_size_mb=32"
LIMIT = int(os.environ.get("TEST_SECONDS", 600))  # for one group of tests, which usually takes a small part of that


def all_tests():
    suite = ""
    for line in subprocess.run([program, "--gtest_list_tests"], capture_output=True, text=True, check=True).stdout.splitlines():
        line = line.split("#")[0].rstrip()
        if line.startswith("  "):
            yield suite + line.strip()
        elif line.endswith("."):
            suite = line


def stacks(process):
    """Ends a process that hangs. The address sanitizer then prints where it stood."""
    process.send_signal(signal.SIGABRT)
    try:
        return process.communicate(timeout=60)
    except subprocess.TimeoutExpired:
        process.kill()
        return process.communicate()


def reports(out, failed):
    """The output of each failed test."""
    for part in re.split(r"(?m)^(?=\[ RUN      \] )", out)[1:]:
        if part.split()[3] in failed:
            yield part[:6000]


def attempt(names, options):
    """Runs some tests in one process; returns (passed, failed, skipped, output about failures)."""
    environment = {**os.environ, "ASAN_OPTIONS": options}
    process = subprocess.Popen([program, "--gtest_filter=" + ":".join(names), "--gtest_brief=0"], text=True, errors="replace",
                               stdin=subprocess.DEVNULL, stdout=subprocess.PIPE, stderr=subprocess.PIPE, env=environment)
    try:
        out, err = process.communicate(timeout=LIMIT)
    except subprocess.TimeoutExpired:
        out, err = stacks(process)
        begun = re.findall(r"^\[ RUN      \] (\S+)", out, re.M)
        err += f"\nABORTED after {LIMIT} s in {begun[-1] if begun else 'the start'}\n"
    passed = set(re.findall(r"^\[       OK \] (\S+)", out, re.M))
    skipped = set(re.findall(r"^\[  SKIPPED \] (\S+)", out, re.M))
    failed = [name for name in names if name not in passed and name not in skipped]
    said = ""
    if failed or process.returncode:
        said = "".join(reports(out, failed)) + err[-12000:]
        said += "\nin one process with: " + ":".join(names)
        failed = failed or ["the end of the process (a leak?)"]
    return len(passed), failed, len(skipped), said


def run(names):
    """Runs some tests. If any fails, all run again with full reports, but a failure still counts."""
    passed, failed, skipped, said = attempt(names, QUICK)
    if failed and "\nABORTED after" not in said:
        said = attempt(names, OPTIONS)[3] or said + "\n(It passed when it ran again.)"
    return passed, failed, skipped, said


tests = [name for name in all_tests() if wanted in name.lower()]
if not tests:
    sys.exit(f"no test has '{wanted}' in its name")
start = time.time()
cores = os.cpu_count() or 1
count = min(len(tests), cores * 8)
groups = [tests[i::count] for i in range(count)]
with ThreadPoolExecutor(cores) as pool:
    results = list(pool.map(run, groups))
for _, _, _, said in results:
    if said:
        print(said)
failed = sorted(name for result in results for name in result[1])
for name in failed:
    print("FAILED", name)
print(f"took {time.time() - start:.1f} s")
print(f"{sum(r[0] for r in results)} passed, {len(failed)} failed, {sum(r[2] for r in results)} skipped")
sys.exit(1 if failed else 0)

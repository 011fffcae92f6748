#!/usr/bin/env python3
"""Runs a GoogleTest program on all cores and prints one closing line. usage: run_tests.py PROGRAM [NAME]"""
import os
import re
import subprocess
import sys
import time
from concurrent.futures import ThreadPoolExecutor

program, wanted = sys.argv[1], (sys.argv[2] if len(sys.argv) > 2 else "").lower()

# The leak check crashes at times on what the graphics driver keeps for each thread, unless it leaves that alone.
environment = {**os.environ, "ASAN_OPTIONS": "intercept_tls_get_addr=0"}


def all_tests():
    suite = ""
    for line in subprocess.run([program, "--gtest_list_tests"], capture_output=True, text=True, check=True).stdout.splitlines():
        line = line.split("#")[0].rstrip()
        if line.startswith("  "):
            yield suite + line.strip()
        elif line.endswith("."):
            suite = line


def run(names):
    """One process for some tests; gives (passed, failed, skipped, what it said about failures)."""
    done = subprocess.run([program, "--gtest_filter=" + ":".join(names), "--gtest_brief=0"], capture_output=True, text=True,
                          errors="replace", stdin=subprocess.DEVNULL, env=environment)
    passed = set(re.findall(r"^\[       OK \] (\S+)", done.stdout, re.M))
    skipped = set(re.findall(r"^\[  SKIPPED \] (\S+)", done.stdout, re.M))
    failed = [name for name in names if name not in passed and name not in skipped]
    said = ""
    if failed or done.returncode:
        said = done.stdout[-20000:] + done.stderr[-20000:]
        failed = failed or ["the end of the process (a leak?)"]
    return len(passed), failed, len(skipped), said


tests = [name for name in all_tests() if wanted in name.lower()]
if not tests:
    sys.exit(f"no test has '{wanted}' in its name")
start = time.time()
cores = os.cpu_count() or 1
groups = [tests[i :: cores * 3] for i in range(min(len(tests), cores * 3))]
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
